using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UserProfile.View;

/// <summary>Lets the player choose one of their couriers, in any look that it has, as their icon.</summary>
public sealed class UserProfileIconSelectPopup : BasePopup
{
    CommonButton _closeButton = null!, _confirmButton = null!, _sortButton = null!;
    UserProfileIconListController _controller = null!;
    Node _ascendingOrderObject = null!, _descendingOrderObject = null!, _nothingText = null!;
    Toggle _orderToggle = null!;
    Noti _filterNoti = null!;
    IReadOnlyList<ProfileIconDto> _icons = [];
    CharacterListConditional? _conditional;

    public override IButtonInput YesButtonInput => _confirmButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <summary>A <see cref="ThumbnailKey"/>.</summary>
    public string SelectThumbnailId => _controller.Chosen?.IconKey ?? StatusAPI.GetThumbnailKey();

    protected override void OnCreate() => TakesEnter = true;

    public void Setup()
    {
        _icons = ProfileIcons.ListOwned();
        var current = ThumbnailKey.Parse(UserProfileStore.Instance.Thumbnail.CurrentValue).ToString();
        _controller.SetUp(_icons, _icons.FirstOrDefault(icon => icon.IconKey == current));
        _controller.OnSelect.Subscribe(_ => PlaySe(SoundCatalogue.Se.Select)).AddTo(this);
        CharacterStore.Instance.SelectCharacterConditional.WhereNotNull().Subscribe(Refresh).AddTo(this);
        _orderToggle.Changed.WithSe(SoundCatalogue.Se.Select)
            .Subscribe(isRising => EventBus.Instance.Publish(new SaveSelectCharacterConditionalSortOrderAction(isRising))).AddTo(this);
        _sortButton.OnClickDefendChattering.Where(_ => _conditional is not null).Subscribe(_ => OpenFilters()).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    void Refresh(CharacterListConditional wanted)
    {
        _conditional = wanted;
        var isRising = wanted.OrderType == SortOrder.Ascending;
        _orderToggle.SetSilently(isRising);
        _ascendingOrderObject.Active = isRising;
        _descendingOrderObject.Active = !isRising;
        List<ProfileIconDto> shown = [.. ProfileIcons.Apply(wanted, _icons)];
        _controller.ReloadData(shown);
        _nothingText.Active = shown.Count == 0;
        // The icons have no filters for colours and awakenings.
        _filterNoti.SetNoti((wanted with { Attributes = [], HasAwakening = false }).CountFilters());
    }

    void OpenFilters()
    {
        var popup = AppServices.PopupProvider.Provide<UserProfileConditionalOperatorPopup>();
        popup.SetUp(_conditional!);
        popup.Decided.Subscribe(chosen => EventBus.Instance.Publish(new SaveSelectCharacterConditionalAction(chosen))).AddTo(popup);
    }
}

/// <summary>The icons that a player can choose from.</summary>
public static class ProfileIcons
{
    /// <summary>Returns all icons that the player has. Awakened couriers have both looks, also in each costume.</summary>
    public static List<ProfileIconDto> ListOwned() => [.. CharacterAPI.GetAll().SelectMany(IconsOf)];

    static IEnumerable<ProfileIconDto> IconsOf(PlayerCharacterInventoryRecord owned)
    {
        var uniqId = owned.UniqId;
        if (CharacterMasterAPI.GetCharacterEntity(uniqId) is not { } character) yield break;
        var tags = new CharacterCategoryTags(character);
        var acquiredAt = owned.UnlockDate is "" or AppConstants.UnsetText ? default : TimeUtility.Parse(owned.UnlockDate);
        var awakened = CharacterLook.CurrentRarity(uniqId);
        int[] rarities = awakened > 3 && awakened != character.Rarity ? [character.Rarity, awakened] : [character.Rarity];
        foreach (var skin in SkinsOf(uniqId).Prepend(0))
            foreach (var rarity in rarities)
                yield return new(uniqId, skin, new ThumbnailKey(uniqId, skin, rarity).ToString(), tags, acquiredAt, rarity);
    }

    static IEnumerable<int> SkinsOf(int uniqId) => AnotherCostumeAPI.GetUnlockedOfCharacter(uniqId)
        .Select(costume => CharacterLook.Costume(costume.AnotherCostumeUniqId)?.AnotherCostumeSkinId ?? 0)
        .Where(skin => skin > 0);

    public static IEnumerable<ProfileIconDto> Apply(CharacterListConditional wanted, IEnumerable<ProfileIconDto> icons)
    {
        var shown = icons.Where(icon => wanted.Rarities.Accepts((Rarity)icon.Rarity) && wanted.AcceptsTags(icon.Tags));
        return wanted.OrderType.Sort(shown, icon => KeyOf(icon, wanted.SortType));
    }

    static long KeyOf(ProfileIconDto icon, CharacterSortType sort) => sort switch
    {
        CharacterSortType.Acquisition => icon.AcquiredAt.Ticks,
        CharacterSortType.Level => CharacterAPI.GetDetail(icon.CharacterUniqId)?.Level ?? 0,
        CharacterSortType.Power => CharacterAPI.GetDetail(icon.CharacterUniqId)?.Power?.TotalPower ?? 0,
        _ => icon.Rarity,
    };
}

/// <summary>Lets the player choose how to sort and filter the icons.</summary>
public sealed class UserProfileConditionalOperatorPopup : ConditionalOperatorPopup<CharacterListConditional>
{
    FilterTogglesView _rarities = null!;
    TagFilterRowView _nameTags = null!, _seriesTags = null!;

    protected override FilterTiming Timing => FilterTiming.WithSortKey;

    protected override void Fill(CharacterListConditional wanted)
    {
        SortKey = (int)wanted.SortType;
        _rarities.ShowKey((int)Rarity.Star4, CharacterAwakeningStore.IsAwakeningOpen);
        _rarities.SetChosen(wanted.Rarities.Select(rarity => (int)rarity));
        _nameTags.SetData(LocalizedText.Get("user-profile-conditional-filter-controller-name-tags-title"), wanted.NameTags,
            wanted.SelectedNameTags);
        _seriesTags.SetData(LocalizedText.Get("user-profile-conditional-filter-controller-series-tags-title"), wanted.SeriesTags,
            wanted.SelectedSeriesTags);
    }

    protected override CharacterListConditional Read(CharacterListConditional before) => before with
    {
        SortType = (CharacterSortType)SortKey,
        Rarities = [.. _rarities.Chosen.Select(stars => (Rarity)stars)],
        SelectedNameTags = _nameTags.Selected,
        SelectedSeriesTags = _seriesTags.Selected,
    };

    protected override CharacterListConditional Cleared(CharacterListConditional wanted) =>
        wanted with
        {
            SortType = CharacterSortType.Acquisition,
            Rarities = [],
            SelectedNameTags = [],
            SelectedSeriesTags = [],
            HasAwakening = false,
        };
}
