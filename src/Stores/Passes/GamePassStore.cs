using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// Handles the list of game passes, and the pages of training passes. Passes for the player's
/// level and for cleared stages are in the list, too, but have stores of their own.
/// </summary>
public sealed partial class GamePassStore : LazySingleton<GamePassStore>, IStore
{
    GamePassModelSet? _passes;

    public Signal<(GamePassErrorKind Kind, string SceneName)> FailureOccurred { get; } = new();
    public Signal<(GamePassType PassType, IReadOnlyList<IGamePassNestDto> Entries)> NestOpened { get; } = new();
    public Signal<(int GamePassId, int DetailId, GamePassType PassType)> PassOpened { get; } = new();
    public GamePassTopMode TopMode { get; private set; }
    public IReadOnlyList<GamePassTopBannerDto> TopBanners { get; private set; } = [];

    /// <summary>Whether any pass is new, or has rewards to collect.</summary>
    public bool HasBadge => _passes is not null && (_passes.AnyNew() || _passes.AnyReceivable());

    public void RegisterActions(EventBus bus)
    {
        bus.Register<SetGamePassTopModeAction>(action => TopMode = action.TopMode);
        bus.Register<SelectGamePassTypeAction>(OnSelectPassType);
        bus.Register<ShowCharaTrainingPassCharaListAction>(OnShowCharaList);
        bus.RegisterAsync<ReceiveGamePassRewardAction>(OnReceiveRewardAsync);
        bus.RegisterAsync<ReceiveAllGamePassRewardsAction>(OnReceiveAllRewardsAsync);
        bus.Register<RequestGamePassPurchaseAction>(OnRequestPurchase);
        bus.RegisterAsync<BuyGamePassAction>(OnBuyAsync);
        bus.Register<GamePassReceivedPopupClosedAction>(OnReceivedPopupClosed);
        bus.Register<ChangeGamePassPageAction>(OnChangePage);
    }

    /// <summary>Reloads all passes, and unlocks what the player has reached meanwhile.</summary>
    public void ReloadPassStatus() => _passes = new();

    public void InitializeTop()
    {
        ReloadPassStatus();
        TopMode = GamePassTopMode.None;
        TopBanners = [.. GamePassMasterAPI.GetOpenGamePasses().OrderByDescending(pass => pass.Order).Select(BannerOf)];
    }

    GamePassTopBannerDto BannerOf(GamePassBaseEntity pass)
    {
        var id = pass.GamePassId;
        return new(id, (GamePassType)pass.GamePassType, pass.SummaryListBannerPath,
            new(_passes!.IsPremium(id), _passes.IsNew(id), _passes.HasReceivableReward(id), _passes.IsAllReceived(id)));
    }

    /// <summary>Reports an error that leads back to the map if no pass is available.</summary>
    public void CheckPassesAvailable()
    {
        var open = GamePassMasterAPI.GetOpenGamePasses();
        if (open.Count == 0) Fail(GamePassErrorKind.Unknown, SceneNames.OutGameMap);
        else if (open.TrueForAll(pass => pass.IsMaintenance)) Fail(GamePassErrorKind.Maintenance, SceneNames.OutGameMap);
    }

    void Fail(GamePassErrorKind kind, string sceneName = SceneNames.OutGameGamePassTop) => FailureOccurred.Publish((kind, sceneName));

    void OnSelectPassType(SelectGamePassTypeAction action)
    {
        var type = action.PassType;
        if (GamePassMasterAPI.FindOpenGamePassByType(type) is not { IsMaintenance: false } pass)
        {
            Fail(GamePassErrorKind.Maintenance);
            return;
        }
        TopMode = pass.IsBannerNest ? GamePassTopMode.Nest : GamePassTopMode.None;
        if (pass.IsBannerNest)
            NestOpened.Publish((type,
                type == GamePassType.StageClearPass ? BuildStageClearNest() : BuildCharaTrainingNest(pass.GamePassId)));
        else if (type == GamePassType.UserLevelPass)
            PassOpened.Publish((pass.GamePassId, UserLevelPassAPI.GetCurrent().UserLevelPassId, type));
        else if (GamePassAPI.FindSingleDivisionPass(pass.GamePassId) is { } own)
            PassOpened.Publish((pass.GamePassId, own.GamePassDetailId, type));
        else Fail(GamePassErrorKind.NonTargetData);
    }

    List<IGamePassNestDto> BuildCharaTrainingNest(int gamePassId)
    {
        if (_passes?.FindCharaTrainingPass(gamePassId) is not { } pass) return [];
        return Sorted(
            from detail in pass.OpenDetails
            let view = (CharaTrainingPassViewDto?)pass.FindDetail(detail.GamePassDetailId)
            where view is not null
            let division = detail.ReferenceDivisionIndex
            select new CharaTrainingPassNestDto(gamePassId, detail.GamePassDetailId, detail.SummaryListBannerPath,
                view.TargetCharacterMasters.Count, view.TargetCharacters.Count,
                new(pass.IsPremiumDetail(detail.GamePassDetailId), pass.IsNewDetail(detail.GamePassDetailId),
                    pass.HasReceivableRewardIn(division), pass.IsAllReceivedIn(division))));
    }

    List<IGamePassNestDto> BuildStageClearNest()
    {
        if (_passes?.StageClearPass is not { } pass) return [];
        var countries = StageClearPassMasterAPI.GetPasses().Where(row => row.IsOpen()).Select(row => (CountryType)row.CountryId).Distinct();
        var entries = Sorted(
            from country in countries
            select new StageClearPassNestDto((int)country, MapMasterAPI.GetCountryTitle(country), !StatusMapAPI.IsOpened(country),
                new(pass.IsPremiumIn(country), pass.IsNewIn(country), pass.HasReceivableRewardIn(country), pass.IsAllReceivedIn(country))));
        return [.. entries.OrderBy(entry => entry is StageClearPassNestDto { IsUnopened: true })];
    }

    /// <summary>Sorts new passes first, then premium passes that still have rewards. Premium passes without any come last.</summary>
    static List<IGamePassNestDto> Sorted(IEnumerable<IGamePassNestDto> entries) =>
    [
        .. entries.OrderByDescending(entry => entry.Marks.IsNew)
            .ThenByDescending(entry => entry.Marks is { IsPremium: true, IsAllReceived: false })
            .ThenBy(entry => entry.Marks is { IsPremium: true, IsAllReceived: true }),
    ];
}
