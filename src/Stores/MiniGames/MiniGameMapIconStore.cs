using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The player has opened the nut puzzle.</summary>
public sealed record MarkMiniGamePlayedAction;

/// <summary>Gives the player more plays or undos in the nut puzzle.</summary>
public sealed record AddMiniGameNutsAction(ItemType Kind, int MiniGameId, int Amount);

/// <param name="Played">Whether the player has played the game at least once.</param>
public sealed record MiniGameEntry(int MiniGameId, MiniGameType Kind, string BannerName, bool IsMaintenance, int TotalPlayCount,
    bool Played);

/// <summary>The mini-games: their icon on the map, the list to choose from, and the one that is being played.</summary>
public sealed class MiniGameMapIconStore : LazySingleton<MiniGameMapIconStore>, IRefreshedStore
{
    readonly ReactiveProperty<bool> _playStarted = new();

    /// <summary>Null until Initialize has run.</summary>
    public IReadOnlyList<MiniGameBaseEntity>? Games { get; private set; }
    public bool HasUnplayed { get; private set; }
    public int SelectedGameId { get; private set; }
    public MiniGameBaseEntity? SelectedGame { get; private set; }
    public NutsPlayLimits? CurrentPlay { get; private set; }
    public Signal<IReadOnlyList<MiniGameEntry>> SelectListReady { get; } = new();
    public ReadOnlyReactiveProperty<bool> PlayStarted => _playStarted;

    public static bool IsIconPeriod =>
        TimeUtility.IsWithinPeriod(Date("map_icon_mini_game_start_date"), Date("map_icon_mini_game_end_date"));

    /// <summary>Returns AppConstants.UnsetText if the date is missing: the period is open on that side.</summary>
    static string Date(string key) =>
        CommonConstants.GetLong(key) is > 0 and var date ? TimeUtility.FormatDate(date) : AppConstants.UnsetText;

    public bool AllInMaintenance => (Games ?? []).All(game => game.IsMaintenance);

    public void Initialize()
    {
        Games = MiniGameMasterAPI.GetOpenMiniGameEntities();
        HasUnplayed = Games.Any(IsUnplayed);
    }

    static bool IsUnplayed(MiniGameBaseEntity game)
    {
        if (Row(game) is not { } row) return true;
        return (MiniGameType)game.MiniGameType == MiniGameType.Nuts && row.TotalPlayCount == 0;
    }

    /// <summary>Selects the mini-game whose scene is opening.</summary>
    public void Initialize(int miniGameId)
    {
        Initialize();
        SelectedGameId = miniGameId;
        SelectedGame = MiniGameMasterAPI.GetMiniGameEntity(miniGameId);
        CurrentPlay?.Clear();
        CurrentPlay = new(miniGameId, (MiniGameType)(SelectedGame?.MiniGameType ?? 0));
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<MarkMiniGamePlayedAction>(_ => _playStarted.Value = true);
        // No screen publishes this action at present.
        bus.Register<AddMiniGameNutsAction>(OnAddNuts);
    }

    void OnAddNuts(AddMiniGameNutsAction action)
    {
        if (action.Kind == ItemType.MiniGameNutsPlayCount)
            MiniGameAPI.AddCompPlayCount(action.MiniGameId, MiniGameType.Nuts, action.Amount);
        if (action.Kind == ItemType.MiniGameNutsRevertCount)
            MiniGameAPI.AddCompRevertCount(action.MiniGameId, MiniGameType.Nuts, action.Amount);
    }

    /// <summary>Publishes the list of mini-games. If they haven't been loaded, the player goes back to the map.</summary>
    public void ShowSelectList()
    {
        if (Games is not null) SelectListReady.Publish(BuildSelectList());
        else SceneNavigator.ChangeScene(new MapSceneContext());
    }

    public IReadOnlyList<MiniGameEntry> BuildSelectList()
    {
        var entries = (Games ?? []).Select(game =>
        {
            var type = (MiniGameType)game.MiniGameType;
            var row = Row(game);
            var isPlayed = row is not null && (type == MiniGameType.Merge || row.TotalPlayCount > 0);
            return new MiniGameEntry(game.MiniGameId, type, game.BnrImageName, game.IsMaintenance, row?.TotalPlayCount ?? 0, isPlayed);
        });
        return CommonConstants.GetInt("minigame_comming_soon_show_flag") == 0 ? [.. entries]
            : [.. entries, new(0, MiniGameType.None, "bnr_mg_coming_soon", false, 0, false)];
    }

    static PlayerMiniGameRecord? Row(MiniGameBaseEntity game) => MiniGameAPI.Find(game.MiniGameId, (MiniGameType)game.MiniGameType);
}
