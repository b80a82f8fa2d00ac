using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The player's couriers: the saved order and filters of their list, and raising the level of the selected one.</summary>
public sealed class CharacterStore() : LevelUpgradeStore<CharacterStore>(
    ItemType.CharacterExpUpS, "character_levelup_exp_", "chara_level_up_ostra_coin_cost_coefficient", SpendRoute.CharacterLevelUpgrade), IRefreshedStore
{
    readonly ReactiveProperty<CharacterListConditional?> _selectCharacterConditional = new();
    StageDeckArgumentDto? _sourceStageDetail;
    AwakeningCharacterStatus? _status;

    public Signal<IReadOnlyList<CharacterInventoryItemDto>> OnGotoCharacterInventoryList { get; } = new();

    /// <summary>The saved order and filters of the list. They are read when first needed.</summary>
    public ReadOnlyReactiveProperty<CharacterListConditional?> SelectCharacterConditional
    {
        get
        {
            if (_selectCharacterConditional.Value is null) ReadConditional(ListOwned());
            return _selectCharacterConditional;
        }
    }

    public Signal<(int UniqId, AwakeningCharacterStatus Status)> OnShowCharacterStatus { get; } = new();
    public Signal<(PlayerCharacterInventoryRecord Owned, CharacterEntity Character, int PreviousLevel)> OnFixNextLevelStream { get; } = new();
    public Signal<AnotherCostumeEffectDto> OnShowAnotherCostumePopup { get; } = new();
    public int CharacterAllPower { get; private set; }
    public int SelectCharacterUniqId { get; private set; }

    protected override ActionLogType LevelUpLog => ActionLogType.CharaLevelUp;
    protected override int SelectedUniqId => SelectCharacterUniqId;
    protected override bool OwnsSelected => CharacterAPI.Find(SelectCharacterUniqId) is not null;

    void IRefreshedStore.Initialize() => SortFor(stage: null);

    /// <param name="visit">A visit to the deck screen. A stage that restricts the couriers has its own order and filters.</param>
    public void Initialize(DeckSceneContext visit) => SortFor(visit.SourceStageDetail);

    void SortFor(StageDeckArgumentDto? stage)
    {
        _sourceStageDetail = stage;
        _selectCharacterConditional.Value = null;
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<GotoCharacterInventoryListAction>(OnGotoList);
        bus.Register<SaveSelectCharacterConditionalAction>(OnSaveConditional);
        bus.Register<SaveSelectCharacterConditionalSortOrderAction>(OnSaveOrder);
        bus.Register<RequestCharacterAnotherCostumeEffectAction>(OnCostumeAcquired);
        // No screen publishes this action at present.
        bus.Register<GetCharacterAllPowerAction>(OnGetAllPower);
    }

    public override IDisposable Activate() =>
        Disposable.Combine(base.Activate(), EventBus.Instance.TakeOver<ChangeSelectCharacterAction>(OnChangeSelect));

    public static bool IsPairCharacter(int characterUniqId) =>
        CharacterMasterAPI.GetCharacterEntity(characterUniqId) is { } character && CharacterMasterAPI.IsPairCharacter(character);

    // The list

    static List<CharacterInventoryItemDto> ListOwned() =>
        [.. CharacterAPI.GetAll().Select(CharacterLists.Describe).OfType<CharacterInventoryItemDto>()];

    int LimitedStageDetailId => _sourceStageDetail is { UsesStageRecommendation: true } stage ? stage.StageDetailId : 0;

    void OnGotoList(GotoCharacterInventoryListAction action)
    {
        var owned = ListOwned();
        ReadConditional(owned);
        EventBonusCalculator.Mark(owned.Select(item => item.Thumbnail), EventBonusCalculator.Active);
        OnGotoCharacterInventoryList.Publish(owned);
    }

    void ReadConditional(IReadOnlyList<CharacterInventoryItemDto> owned)
    {
        var (names, series) = CharacterLists.Tags(owned);
        if (LimitedStageDetailId is > 0 and var stage)
        {
            var row = ConditionalAPI.FindLimitCharacterConditional(stage) ?? new();
            Restore(row.OrderType, row.SortType, row.RaritySplitSource, row.PieceColorSplitSource, row.NameTagSplitSource,
                row.SeriesTagSplitSource, row.HasAwakeningFilterOn);
        }
        else
        {
            var row = ConditionalAPI.GetCharacterConditional() ?? new();
            Restore(row.OrderType, row.SortType, row.RarityFilterOn, row.PieceColorFilterOn, row.NameTagFilterOn, row.SeriesTagFilterOn,
                row.HasAwakeningFilterOn);
        }

        void Restore(int order, int sort, string rarities, string colors, string chosenNames, string chosenSeries, bool hasAwakening) =>
            _selectCharacterConditional.Value = new((SortOrder)order, (CharacterSortType)sort, StoredFilters.Members<Rarity>(rarities),
                StoredFilters.Members<PieceColor>(colors),
                names, StoredFilters.Texts(chosenNames, names), series, StoredFilters.Texts(chosenSeries, series), hasAwakening);
    }

    void OnSaveConditional(SaveSelectCharacterConditionalAction action)
    {
        var chosen = action.Conditional;
        var order = (int)chosen.OrderType;
        var sort = (int)chosen.SortType;
        var rarity = StoredFilters.Join(chosen.Rarities);
        var color = StoredFilters.Join(chosen.Attributes);
        var names = StoredFilters.Join(chosen.SelectedNameTags);
        var series = StoredFilters.Join(chosen.SelectedSeriesTags);
        if (LimitedStageDetailId is > 0 and var stage)
            ConditionalAPI.SetLimitCharacterConditional(order, sort, rarity, color, names, series, stage, chosen.HasAwakening);
        else ConditionalAPI.SetCharacterConditional(order, sort, rarity, color, names, series, chosen.HasAwakening);
        _selectCharacterConditional.Value = chosen;
    }

    void OnSaveOrder(SaveSelectCharacterConditionalSortOrderAction action)
    {
        var order = action.IsOn ? SortOrder.Ascending : SortOrder.DeAscending;
        if (LimitedStageDetailId is > 0 and var stage) ConditionalAPI.SetLimitCharacterOrder((int)order, stage);
        else ConditionalAPI.SetCharacterOrder((int)order);
        if (_selectCharacterConditional.Value is { } conditional)
            _selectCharacterConditional.Value = conditional with { OrderType = order };
    }

    // The selected courier and its levels

    void OnChangeSelect(ChangeSelectCharacterAction action) => ChangeSelectCharacter(action.UniqId);

    void ChangeSelectCharacter(int uniqId)
    {
        SelectCharacterUniqId = uniqId;
        _status = CharacterAPI.GetDetail(uniqId);
        if (_status is null) return;
        OnShowCharacterStatus.Publish((uniqId, _status));
        Show(_status.Level, _status.MaxLevel, _status.Exp, _status.NeedExp, _status.NextLevelExp, _status.LimitBreakCount);
    }

    CharacterLevelEntity? Growth => _status is null ? null : CharacterMasterAPI.GetCharacterRarityEntity((int)_status.Rarity);

    protected override int LevelOfExp(int exp) => CharacterMasterAPI.GetLevelOfExp(Growth, exp);
    protected override int NeedExp(int level) => Growth is { } growth ? CharacterMasterAPI.GetNeedExp(growth, level) : 0;
    protected override void Refresh() => ChangeSelectCharacter(SelectCharacterUniqId);
    protected override void SaveLevel(int level, int exp) => CharacterAPI.SetLevelAndExp(SelectCharacterUniqId, level, exp);

    protected override PowerDto? PowerAt(int level, int limitBreakCount)
    {
        if (CharacterMasterAPI.GetCharacterBattleEntity(SelectCharacterUniqId) is not { } battler) return null;
        var awakening = CharacterAPI.Find(SelectCharacterUniqId)?.AwakeningStatus ?? 0;
        return CharacterMasterAPI.GetPower(battler, level, limitBreakCount, awakening);
    }

    protected override void TellLevelUp(int previousLevel) =>
        OnFixNextLevelStream.Publish((CharacterAPI.Find(SelectCharacterUniqId)!, CharacterMasterAPI.GetCharacterEntity(SelectCharacterUniqId)!, previousLevel));

    // Power and costumes

    void OnGetAllPower(GetCharacterAllPowerAction action)
    {
        var cards = action.SupportCards.Sum(card => PowerOfCard(card.Card.UniqId, card.Level, card.LimitBreakCount));
        CharacterAllPower = PowerOfCharacter(action.Character.UniqId) + cards;
    }

    static int PowerOfCharacter(int uniqId)
    {
        if (CharacterMasterAPI.GetCharacterBattleEntity(uniqId) is not { } battler) return 0;
        var owned = CharacterAPI.Find(uniqId);
        var level = owned?.Level ?? 0;
        var limitBreakCount = owned?.LimitBreakCount ?? 0;
        var awakening = owned?.AwakeningStatus ?? 0;
        return CharacterMasterAPI.GetPower(battler, level, limitBreakCount, awakening)?.TotalPower ?? 0;
    }

    static int PowerOfCard(int uniqId, int level, int limitBreakCount)
    {
        if (SupportCardMasterAPI.GetSupportCardEntity(uniqId) is not { } card) return 0;
        return SupportCardMasterAPI.GetPower(card, level, limitBreakCount)?.TotalPower ?? 0;
    }

    void OnCostumeAcquired(RequestCharacterAnotherCostumeEffectAction action)
    {
        if (AnotherCostumeAPI.Find(action.CostumeId) is not { PossessionCount: 1 }) return;
        if (AnotherCostumeMasterAPI.GetAnotherCostumeEntity(action.CostumeId) is not { } costume) return;
        if (CharacterMasterAPI.GetCharacterEntity(costume.CharacterUniqId) is not { } character) return;
        if (CharacterMasterAPI.GetCharacterBattleEntity(costume.CharacterUniqId) is not { } battler) return;
        var voice = MainSkillVoiceMasterAPI.GetVoice(action.ExtraItemId)?.VoiceNumber ?? 0;
        var view = ResourceLoader.LoadViewSetting<GachaResultViewSetting>(ResourceLoader.GetCharacterKey(character));
        OnShowAnotherCostumePopup.Publish(new(character, battler, voice, costume, view));
    }
}
