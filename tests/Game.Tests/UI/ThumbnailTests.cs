using Ostra.Stores;
using Ostra.UI;
using Shared.Utility.Resource.Provider;

namespace Ostra.Tests;

/// <summary>Tests thumbnails with their real templates, but without running the game.</summary>
public sealed class ThumbnailTests : ContentTest
{
    static SelectCharaThumbnailView Courier(CharacterInventoryItemDto item)
    {
        item.Thumbnail = new()
        {
            ItemType = ItemType.Character, ItemId = 4, BackgroundRarity = 3,
            Growth = new() { PieceColor = PieceColor.Purple, Level = 32, LimitBreakCount = 2, Rarity = 3 },
        };
        var view = Assets.Load<Template>("Prefab/Common/Thumb/SelectCharaThumb")!.Create<SelectCharaThumbnailView>(null);
        view.Setup(item);
        return view;
    }

    static bool Shows(Component view, string part) => view.Node.Find(part)!.IsActive;

    [Theory]
    [InlineData(false, 0, "")]
    [InlineData(false, 2, "_normalDeckTag")]
    [InlineData(true, 0, "")]
    [InlineData(true, 1, "_raidDeck01Tag")]
    [InlineData(true, 3, "_raidDeck03Tag")]
    public void A_candidate_shows_the_team_that_it_is_in(bool isRaid, int deck, string expected)
    {
        var view = Courier(new() { DeckFlag = isRaid, DeckId = deck });
        string[] tags = ["_normalDeckTag", "_raidDeck01Tag", "_raidDeck02Tag", "_raidDeck03Tag"];
        Assert.Equal(expected, string.Join(' ', tags.Where(tag => Shows(view, tag))));
    }

    [Fact]
    public void Costume_and_voice_take_turns_until_the_costume_is_gone()
    {
        var view = Courier(new() { SlotState = SlotState.Equip, ServiceFlag = true });
        var costume = view.Node.Find("_costumeIcon")!.Get<CanvasGroup>()!;
        var voice = view.Node.Find("_voiceIcon")!.Get<CanvasGroup>()!;
        Loop.RunFor(.5f);
        Assert.Equal((1, 0), (costume.Alpha, voice.Alpha));
        Loop.RunFor(2);
        Assert.Equal((0, 1), (costume.Alpha, voice.Alpha));
        Loop.RunFor(2);
        Assert.Equal((1, 0), (costume.Alpha, voice.Alpha));

        // The player owns no costume, so publishing the courier's details removes the icon.
        CharacterDetailStore.Instance.PublishCharacter(4);
        Loop.RunFor(2);
        Assert.Equal((false, 1), (Shows(view, "_costumeIcon"), voice.Alpha));
    }

    [Theory]
    [InlineData(4, 5, "Lv.4", true)]
    [InlineData(5, 5, "Lv.5", false)]
    public void Lists_for_training_show_how_far_the_skill_is(int level, int most, string text, bool canRise)
    {
        var view = Courier(new() { Skill = new() { Level = level, MaxLevel = most } });
        Assert.False(Shows(view, "_skillLevelObject"));
        view.ShowSkillLevel(true);
        var shown = view.Node.Find("_skillLevelText")!.Get<Text>()!.Value;
        Assert.Equal((text, canRise, !canRise), (shown, Shows(view, "_skillLevelText"), Shows(view, "_skillLevelMaxTextObject")));
    }

    [Fact]
    public void Each_grade_has_its_own_frame_and_items_without_a_grade_have_the_silver_one()
    {
        ResourceProvider.Instance.Setup(new DebugLogResourceProviderView(), new BuiltinContext("", ""));
        Locator.Instance.Register<IResourceProvider>(ResourceProvider.Instance);
        var thumb = Courier(new()).Node.All<Thumb>()[0];
        var frames = Enum.GetValues<ThumbFrame>().Select(grade =>
        {
            thumb.SetupPicture(null, grade);
            return thumb.Node.Find("_frame")!.Get<Image>()!.Sprite?.Name;
        }).ToList();
        Assert.Equal(frames[(int)ThumbFrame.Silver], frames[(int)ThumbFrame.None]);
        Assert.Distinct(frames.Skip(1));
    }

    [Fact]
    public void Only_what_lies_wholly_in_the_window_counts_as_seen()
    {
        var window = Node.Create("window").Add<ClipBox>();
        window.Box.Size = new(100, 60);
        var parts = new[] { 0f, 30, 31, -45 }.Select(x =>
        {
            var box = Node.Create($"{x}", window.Node).MakeBox();
            box.Size = new(40, 60);
            box.Anchored = new(x, 0);
            return box;
        }).ToList();
        var counter = window.Node.Add<MaskedContentCounter>();
        counter.Setup(window, parts);
        counter.Setup(null, null);
        Assert.Equal(["0", "30"], counter.GetMaskedCount().Select(part => part.Node.Name));
    }
}
