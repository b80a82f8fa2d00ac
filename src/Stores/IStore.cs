namespace Ostra.Stores;

/// <summary>What a scene sets up for its views.</summary>
public interface IStore
{
    /// <summary>Takes in how things stand now.</summary>
    void Initialize();

    /// <summary>Serves its actions until the scene ends.</summary>
    void RegisterActions();
}

public static class StoreExtensions
{
    public static void SetUp(this IStore store)
    {
        store.Initialize();
        store.RegisterActions();
    }
}
