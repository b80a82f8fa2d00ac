/*
 * Places the enemies of a boss stage and the leader who faces them, and picks the idle clip for
 * the stage's state. SetupBoss is the entry point: it stores _justUnlocked before it creates any
 * figure, since both the idle clip and the leader's first strike depend on it. Later,
 * PlayerCharacterAttack and SetBossCharacterAttack make the figures strike, and a costume change
 * rebuilds the leader.
 */
using System.Globalization;
using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>A boss stage with one to three enemies. While it is the player's current stage, the leader faces them until they are beaten.</summary>
public class MapNodeBossView : MapNodeBaseView
{
    /// <summary>
    /// Matched to enemies by index: a single enemy uses "CharaDown", and three use all the layers.
    /// </summary>
    static readonly string[] Layers = ["CharaDown", "Chara", "CharaUp"];

    Node _playerCharacterTrans = null!;
    Place[] _bossCharacterRoot1 = [], _bossCharacterRoot2 = [], _bossCharacterRoot3 = [];
    AnimationSoundEffectEvent _animationSoundEffectEvent = null!;
    readonly List<SDCharacterView> _bosses = [];
    SDCharacterView? _player;
    bool _justUnlocked;
    IDisposable? _costumeChanges;

    /// <summary>Whether the boss can be beaten again, and so stays on its spot.</summary>
    protected virtual bool ComesBack => false;

    public override void SetupBoss(MapNode node, bool justUnlocked)
    {
        Setup(node);
        SetupStage(node, _animationSoundEffectEvent);
        _justUnlocked = justUnlocked;
        // After a fresh unlock the leader is created but hidden, and doesn't strike until
        // PlayerCharacterAttack shows the root.
        _playerCharacterTrans.Active = !justUnlocked;
        CreateBosses(node);
        PlayIdleState(node);
        // Drops the subscription of an earlier call, so that one costume change doesn't rebuild
        // the leader twice.
        _costumeChanges?.Dispose();
        _costumeChanges = CharacterDetailStore.Instance.OnAnotherCostumeState
            .Where(change => change.UniqId == node.LeaderCharacterId && _player.IsAlive()).Subscribe(_ => CreatePlayer(node)).AddTo(this);
    }

    public override void PlayerCharacterAttack()
    {
        _playerCharacterTrans.Active = true;
        if (_player is not null) Strike(_player);
    }

    /// <summary>Plays the animation for a boss that has reached a higher level, or at whom the bike of the idle event stops.</summary>
    public void SetLevelUpAnime(int enemies, Action? ended = null) => PlayFor(MapNodeStates.ShowLevelUpBossCenter, enemies, ended);

    public void SetBossCharacterAttack()
    {
        foreach (var boss in _bosses) Strike(boss);
    }

    void CreateBosses(MapNode node)
    {
        // Any count outside 1 to 3 yields no places, and so no figures.
        Place[] places = node.Bosses.Count switch { 1 => _bossCharacterRoot1, 2 => _bossCharacterRoot2, 3 => _bossCharacterRoot3, _ => [] };
        foreach (var (place, enemy, layer) in places.Zip(node.Bosses, Layers))
        {
            // An enemy without a template is skipped, and the others keep their own place and
            // layer.
            if (ResourceLoader.LoadSdTemplate(enemy.UniqId)?.Create(place.Node).Get<SDCharacterView>() is not { } boss) continue;
            boss.SetSortingLayer(layer);
            if (IsFaced(node)) Strike(boss);
            _bosses.Add(boss);
        }
    }

    void PlayIdleState(MapNode node)
    {
        var count = node.Bosses.Count;
        // A pending celebration returns before CreatePlayer, so no leader stands here meanwhile.
        // Bosses that come back skip this branch.
        if (node.Appearance != NodeEffect.None && !ComesBack)
        {
            if (node.Appearance == NodeEffect.FirstClear) PlayFor(MapNodeStates.WaitUnLockBossCenter, count);
            else _animation.Play1Frame(MapNodeStates.ShowRankUp);
            return;
        }
        CreatePlayer(node);
        // With two enemies, a stage that is locked or just unlocked plays "ShowDefault_02". An
        // older unlocked one plays "WaitUnLock_02" if it is current, otherwise
        // "WaitUnLock_02_Center".
        if (node.LockState == StageState.Clear && !ComesBack) _animation.Play(MapNodeStates.WaitClear);
        else if (node.LockState == StageState.Lock || _justUnlocked) PlayFor(MapNodeStates.ShowDefaultBoss, count);
        else PlayFor(node.IsCurrent ? MapNodeStates.WaitUnLockBoss : MapNodeStates.WaitUnLockBossCenter, count);
    }

    /// <summary>
    /// A cleared stage counts only if its boss comes back, and the stage must be current in either
    /// case.
    /// </summary>
    bool IsFaced(MapNode node) =>
        node.IsCurrent && (node.LockState == StageState.UnLock || ComesBack && node.LockState == StageState.Clear);

    void CreatePlayer(MapNode node)
    {
        if (!IsFaced(node)) return;
        // The old figure goes first, or a costume change would leave two leaders on the spot.
        if (_player.IsAlive()) _player!.Node.Destroy();
        _player = ResourceLoader.LoadSdCostumeTemplate(node.LeaderCharacterId)?.Create(_playerCharacterTrans).Get<SDCharacterView>();
        if (!_justUnlocked && _player is not null) Strike(_player);
    }

    /// <summary>
    /// Puts the count into the state's name. For a count without a clip it calls ended at once, so
    /// that a caller waiting for it can go on.
    /// </summary>
    protected virtual void PlayFor(string state, int enemies, Action? ended = null)
    {
        if (enemies is >= 1 and <= 3) _animation.Play(string.Format(CultureInfo.InvariantCulture, state, enemies), ended);
        else ended?.Invoke();
    }

    /// <summary>Plays the figure's attack once, as soon as it is visible.</summary>
    static void Strike(SDCharacterView figure) => figure.Node.Run(async () =>
    {
        // The figure's own animation has to start first.
        await Wait.Frame(figure.Node.Life);
        await LoadingScreen.Instance.WhenGoneAsync(figure.Node.Life);
        // Waits for full opacity: an alpha of 0.99 still holds the attack back, while a figure
        // without a CanvasGroup above it passes.
        await Wait.Until(() => figure.Node.Above<CanvasGroup>() is not { Alpha: < 1 }, figure.Node.Life);
        figure.PlayAttack2DefaultAsObservable();
    });
}
