using Shared.Utility;

namespace Ostra.Stores;

public sealed record EmblemDto(int EmblemId);

/// <summary>The emblems that the player can wear on the profile.</summary>
public sealed class EmblemStore : LazySingleton<EmblemStore>
{
    /// <summary>Initialize replaces this list by a new one.</summary>
    public ObservableList<EmblemDto> Emblems { get; private set; } = new();

    public void Initialize()
    {
        Emblems = new();
        Emblems.AddRange(EmblemAPI.GetAll().Select(emblem => new EmblemDto(emblem.EmblemId)));
    }
}
