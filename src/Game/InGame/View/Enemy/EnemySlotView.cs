/*
 * Ties one slot of the interface to one enemy. Setup fills the slot and subscribes to the model,
 * whose events then drive the turn counter, the reaction clips and the target views without
 * further calls. A slot without an enemy can instead hold its place, which leaves it active but
 * empty.
 */
using Ostra.InGame.UI;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The information around one enemy: turns until it strikes, what it wants collected, and effects on it.</summary>
public sealed class EnemySlotView : Component
{
    /// <summary>
    /// Passed in place of a turn count. It lies below every real count, so SetSkillRemaining can
    /// tell it apart by comparison.
    /// </summary>
    const int Banned = -1;

    List<TargetPieceView> _targets = [];
    List<StateIconView> _stateIcons = [];
    Node _targetArea = null!;
    /// <summary>How much further out the counter is placed for a boss, which is larger.</summary>
    Vector2 _bossCounterShift;
    LongClickButton _tapArea = null!;
    [States("Show", "Hide")]
    ClipPlayer _uiAnimation = null!;
    [States("Default", "Loop_02", "Ban")]
    ClipPlayer _skillRemaining = null!;
    Text _skillRemainingText = null!;
    [States("Up", "Down", "Ban", "Recovery")]
    ClipPlayer _reaction = null!;

    public void Setup(EnemyModel enemy)
    {
        Node.Active = true;
        _tapArea.OnLongClick.Subscribe(_ =>
        {
            var popup = PopupProvider.Instance.Provide<InGameEnemyStatusPopup>();
            popup.Setup(enemy);
            RaidClock.WaitFor(popup);
        }).AddTo(this);
        // The icons read the enemy's buffs, and the filter lets through just the effects that
        // carry this enemy's index.
        foreach (var icon in _stateIcons) icon.Setup(enemy.Buffs, effect => effect.EnemyIndex == enemy.Index);
        _targetArea.Active = !enemy.IsBoss;
        // Hide the views before binding, so that those left without a target stay hidden.
        foreach (var target in _targets) target.Node.Active = false;
        foreach (var target in enemy.Targets) Bind(target);
        // Targets that join during the battle take the same path as the first ones.
        enemy.Targets.Added.Subscribe(Bind).AddTo(this);

        _skillRemaining.Node.Active = enemy.HasSkill;
        if (enemy.IsBoss) _skillRemaining.Box.Anchored += _bossCounterShift;
        if (enemy.HasSkill) enemy.AttackTurn.Subscribe(SetSkillRemaining).AddTo(this);
        enemy.AttackTurnReset.Subscribe(_ => AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs1)).AddTo(this);
        enemy.Defeated.Take(1).Subscribe(_ => _uiAnimation.Play("Hide")).AddTo(this);
        enemy.StatusChanged.Subscribe(_ => _reaction.Play("Down")).AddTo(this);
        enemy.SkillUpAdded.Merge(enemy.PassiveAdded).Subscribe(_ => _reaction.Play("Up")).AddTo(this);
        enemy.SkillBanAdded.Subscribe(_ =>
        {
            _reaction.Play("Ban");
            SetSkillRemaining(Banned);
        }).AddTo(this);
        enemy.HpRecoveredNotice.Subscribe(_ => _reaction.Play("Recovery")).AddTo(this);
        // Skip the first value, so that the layer changes only when the selection does.
        enemy.IsSelected.Skip(1).Subscribe(isOn => Node.SetLayer(isOn ? "UIAppeal" : "UI")).AddTo(this);
    }

    /// <summary>Keeps its place in the row without being seen.</summary>
    public void HoldPlace()
    {
        Node.Active = true;
        foreach (var part in Node.Children) part.Active = false;
    }

    public void PlayShow()
    {
        if (Node.IsActive) _uiAnimation.Play("Show");
    }

    /// <summary>
    /// Target numbers start at 1 and wrap around the views: with three views, numbers 1 and 4 both
    /// use the first.
    /// </summary>
    void Bind(StageTargetModel target) => _targets[(target.TargetNumber - 1) % _targets.Count].Bind(target);

    void SetSkillRemaining(int turns)
    {
        // A ban leaves the last number in the text and changes only the clip. Counts of 0 and 1
        // play Loop_02, and 2 or more play Default.
        if (turns > Banned) _skillRemainingText.Value = turns.ToString();
        _skillRemaining.Play(turns switch { Banned => "Ban", 0 or 1 => "Loop_02", _ => "Default" });
    }
}
