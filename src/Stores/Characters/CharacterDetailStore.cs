using Shared.Utility;

namespace Ostra.Stores;

/// <summary>What is changed about a courier on its own page. Thumbnails and figures of other screens, which wait below that page, follow it.</summary>
public sealed class CharacterDetailStore : LazySingleton<CharacterDetailStore>
{
    /// <summary>This courier looks or sounds different now.</summary>
    public Signal<int> OnCharacter { get; } = new();
    public Signal<(int UniqId, SlotState State)> OnAnotherCostumeState { get; } = new();

    public void PublishCharacter(int uniqId)
    {
        OnCharacter.Publish(uniqId);
        OnAnotherCostumeState.Publish((uniqId, AnotherCostumeAPI.GetState(uniqId)));
    }
}
