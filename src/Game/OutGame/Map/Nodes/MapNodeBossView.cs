using System.Globalization;
using Ostra.UI;

namespace Ostra.OutGame.Map;

/// <summary>One to three enemies who hold the road. The player's leader stands up to them as soon as the way there is free.</summary>
public sealed class MapNodeBossView : MapNodeBaseView
{
    static readonly string[] Layers = ["CharaDown", "Chara", "CharaUp"];

    Node _playerCharacterTrans = null!;
    Place[] _bossCharacterRoot1 = [], _bossCharacterRoot2 = [], _bossCharacterRoot3 = [];
    AnimationSoundEffectEvent _animationSoundEffectEvent = null!;
    readonly List<SDCharacterView> _bosses = [];
    SDCharacterView? _player;
    bool _justUnlocked;

    public override void SetupBoss(MapNode node, bool justUnlocked)
    {
        Setup(node);
        SetupStage(node, _animationSoundEffectEvent);
        _justUnlocked = justUnlocked;
        _playerCharacterTrans.Active = !justUnlocked;
        CreateBosses(node);
        RestBoss(node);
    }

    public override void PlayerCharacterAttack()
    {
        _playerCharacterTrans.Active = true;
        _player?.PlayAttackAsObservable();
    }

    /// <summary>A stronger one has come.</summary>
    public void SetLevelUpAnime(int enemies) => PlayFor(MapNodeStates.ShowLevelUpBossCenter, enemies);

    public void SetBossCharacterAttack()
    {
        foreach (var boss in _bosses) AttackNextFrame(boss);
    }

    void CreateBosses(MapNode node)
    {
        Place[] places = node.Bosses.Count switch { 1 => _bossCharacterRoot1, 2 => _bossCharacterRoot2, 3 => _bossCharacterRoot3, _ => [] };
        foreach (var (place, enemy, layer) in places.Zip(node.Bosses, Layers))
        {
            if (ResourceLoader.LoadSdTemplate(enemy.UniqId)?.Create(place.Node).Get<SDCharacterView>() is not { } boss) continue;
            boss.SetSortingLayer(layer);
            if (node is { IsCurrent: true, LockState: StageState.UnLock }) AttackNextFrame(boss);
            _bosses.Add(boss);
        }
    }

    void RestBoss(MapNode node)
    {
        if (node.Appearance != NodeEffect.None) return;
        CreatePlayer(node);
        var count = node.Bosses.Count;
        if (node.LockState == StageState.Clear) _animation.Play(MapNodeStates.WaitClear);
        else if (node.LockState == StageState.Lock || _justUnlocked) PlayFor(MapNodeStates.ShowDefaultBoss, count);
        else PlayFor(node.IsCurrent ? MapNodeStates.WaitUnLockBoss : MapNodeStates.WaitUnLockBossCenter, count);
    }

    void CreatePlayer(MapNode node)
    {
        if (node is not { IsCurrent: true, LockState: StageState.UnLock }) return;
        if (_player.IsAlive()) _player!.Node.Destroy();
        _player = ResourceLoader.LoadSdCostumeTemplate(node.LeaderCharacterId)?.Create(_playerCharacterTrans).Get<SDCharacterView>();
        if (!_justUnlocked) _player?.PlayAttackAsObservable();
    }

    void PlayFor(string state, int enemies)
    {
        if (enemies is >= 1 and <= 3) _animation.Play(string.Format(CultureInfo.InvariantCulture, state, enemies));
    }

    /// <summary>Its own clip has to begin first.</summary>
    static void AttackNextFrame(SDCharacterView figure) => figure.Node.Run(async () =>
    {
        await Wait.Frame(figure.Node.Life);
        figure.PlayAttackAsObservable();
    });
}
