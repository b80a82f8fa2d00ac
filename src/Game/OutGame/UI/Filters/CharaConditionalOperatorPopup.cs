using Ostra.Stores;

namespace Ostra.OutGame.UI;

/// <summary>Sorts and filters of a list of couriers.</summary>
public sealed class CharaConditionalOperatorPopup : ConditionalOperatorPopup<CharacterListConditional>
{
    FilterTogglesView _rarities = null!, _attributes = null!, _hasAwakening = null!;
    TagFilterRowView _nameTags = null!, _seriesTags = null!;
    bool _isForAwakening;

    /// <summary>Returns the text key for the name of a sort key.</summary>
    public static string LabelOf(CharacterSortType key) =>
        $"label-chara-conditional-operator-popup-sort-{key.ToString().ToLowerInvariant()}";

    /// <summary>Sets up the filters for the couriers who can awaken. They all have three stars, so the player can't sort or filter by that.</summary>
    public void SetUpForAwakening(CharacterListConditional wanted)
    {
        _isForAwakening = true;
        HideSortKey((int)CharacterSortType.Reality);
        SetUp(wanted);
    }

    protected override void Fill(CharacterListConditional wanted)
    {
        var isOpen = CharacterAwakeningStore.IsAwakeningOpen;
        _rarities.Node.Active = !_isForAwakening;
        _rarities.ShowKey((int)Rarity.Star4, isOpen);
        _hasAwakening.Node.Active = isOpen && !_isForAwakening;
        SortKey = (int)wanted.SortType;
        _rarities.SetChosen(wanted.Rarities.Select(rarity => (int)rarity));
        _attributes.SetChosen(wanted.Attributes.Select(color => (int)color));
        _hasAwakening.SetChosen(wanted.HasAwakening ? [1] : []);
        _nameTags.SetData(LocalizedText.Get("chara-conditional-filter-controller-name-tags-title"), wanted.NameTags,
            wanted.SelectedNameTags);
        _seriesTags.SetData(LocalizedText.Get("chara-conditional-filter-controller-series-tags-title"), wanted.SeriesTags,
            wanted.SelectedSeriesTags);
    }

    protected override CharacterListConditional Read(CharacterListConditional before)
    {
        var wanted = before with
        {
            SortType = (CharacterSortType)SortKey,
            Attributes = [.. _attributes.Chosen.Select(color => (PieceColor)color)],
            SelectedNameTags = _nameTags.Selected,
            SelectedSeriesTags = _seriesTags.Selected,
        };
        if (_isForAwakening) return wanted;
        return wanted with
        {
            Rarities = [.. _rarities.Chosen.Select(stars => (Rarity)stars)],
            HasAwakening = _hasAwakening.IsEmpty ? before.HasAwakening : _hasAwakening.Chosen.Any(),
        };
    }

    protected override CharacterListConditional Cleared(CharacterListConditional wanted) =>
        wanted with
        {
            SortType = CharacterSortType.Acquisition,
            Rarities = [],
            Attributes = [],
            HasAwakening = false,
            SelectedNameTags = [],
            SelectedSeriesTags = [],
        };
}

/// <summary>Sorts and filters of a list of keepsakes.</summary>
public sealed class SupportCardConditionalOperatorPopup : ConditionalOperatorPopup<SupportCardSortConditional>
{
    FilterTogglesView _rarities = null!;
    TagFilterRowView _effectTags = null!;

    /// <inheritdoc cref="CharaConditionalOperatorPopup.LabelOf"/>
    public static string LabelOf(SupportCardSortKey key) =>
        $"label-support-card-conditional-operator-popup-sort-{key.ToString().ToLowerInvariant()}";

    protected override FilterTiming Timing => FilterTiming.WithTags;

    protected override void Fill(SupportCardSortConditional wanted)
    {
        SortKey = (int)wanted.SortKey;
        _rarities.SetChosen(wanted.RarityFilter.Select(rarity => (int)rarity));
        _effectTags.SetData(LocalizedText.Get("support-card-conditional-filter-controller-effect-tags-title"), wanted.AvailableTags,
            wanted.TagFilter);
    }

    protected override SupportCardSortConditional Read(SupportCardSortConditional before) => before with
    {
        SortKey = (SupportCardSortKey)SortKey,
        RarityFilter = [.. _rarities.Chosen.Select(stars => (SupportCardRarity)stars)],
        TagFilter = _effectTags.Selected,
    };

    protected override SupportCardSortConditional Cleared(SupportCardSortConditional wanted) =>
        wanted with { SortKey = SupportCardSortKey.Acquisition, RarityFilter = [], TagFilter = [] };
}
