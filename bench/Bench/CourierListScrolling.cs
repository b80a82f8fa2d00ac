/*
 * Opens the inventory popup over the deck scene of a headless game, fills it with 300 entries and
 * moves its list a little before each measured frame. The entries are built from the couriers in
 * the master data.
 */
using Ostra;
using Ostra.Desktop;
using Ostra.OutGame.UI;

namespace Bench;

/// <summary>300 couriers to choose from, flicked up and down on one core.</summary>
public sealed class CourierListScrolling : ICase
{
    const int Count = 300;

    public string Name => "300 couriers, scrolling";
    public double Budget => 8;

    public Task<double> MeasureAsync()
    {
        var folder = Directory.CreateTempSubdirectory("bench-list-").FullName;
        using var game = new HeadlessGame(folder);
        HeadlessGame.SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameDeck);
        HeadlessGame.WaitUntil("the decks are there", () => HeadlessGame.Find<Ostra.OutGame.Deck.CharacterSlotView>() is not null);
        var couriers = DataContainers.Instance.Outgame.PlayableCharacterList!;
        var popup = AppServices.PopupProvider.Provide<InventoryListPopup>();
        // The couriers repeat from the first one when the master data has fewer than 300.
        popup.SetupSelect(ItemType.Character, [.. Enumerable.Range(0, Count).Select(i => Describe(couriers[i % couriers.Count], i))], [], showRemove: false);
        Loop.RunFor(1);

        var list = popup.Node.Below<RecyclingList>()!;
        // The sine moves the list between 0 and ScrollSize. It starts in the middle, reaches the
        // far end near frame 157 and needs about 628 frames for a full cycle.
        return PlayedScreen.MeasureAsync(Name, frame => list.Position = MathF.Round(list.ScrollSize * (.5f + .5f * MathF.Sin(frame * .01f))));
    }

    /// <summary>
    /// The number varies level, limit breaks and deck, so that repeated couriers still differ.
    /// Numbers 0, 6, 12 and so on are marked as being in deck 1.
    /// </summary>
    static CharacterInventoryItemDto Describe(PlayableCharacterEntity courier, int number) => new()
    {
        Thumbnail = new()
        {
            ItemType = ItemType.Character, ItemId = courier.UniqId, BackgroundRarity = courier.Rarity,
            Growth = new() { PieceColor = (PieceColor)courier.PieceColor, Level = 1 + number % 70, LimitBreakCount = number % 4, Rarity = courier.Rarity },
        },
        DeckId = number % 6 == 0 ? 1 : 0,
    };
}
