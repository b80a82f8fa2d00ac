namespace Ostra.InGame.View;

/// <summary>The enemies' part of the interface: a slot for each, and the hit points of a boss.</summary>
public sealed class EnemyUIView : SimpleViewBase
{
    List<EnemySlotView> _slots = [];
    List<EnemyView> _enemyViews = [];
    BossEnemyUIViewBase _bossEnemyUIView = null!;

    public override void Setup()
    {
        foreach (var slot in _slots) slot.Node.Active = false;
        _bossEnemyUIView.SetActive(false);
        EnemySide.Current.Enemies.Skip(1).Subscribe(OnEnemiesChanged).AddTo(this);
    }

    public void PlayShow()
    {
        foreach (var slot in _slots) slot.PlayShow();
    }

    void OnEnemiesChanged(IReadOnlyList<EnemyModel> enemies)
    {
        if (enemies.Count > _slots.Count) return;
        _bossEnemyUIView.SetActive(enemies.Any(enemy => enemy.IsBoss));
        var hasHelper = enemies is [_, { Kind: EnemyKind.BossSub }];
        // The slots are in a row from left to right. A helper stands to the left of its boss.
        IReadOnlyList<EnemySlotView> slots = hasHelper ? [_slots[1], _slots[0]] : _slots;
        for (var i = 0; i < enemies.Count; i++)
        {
            slots[i].Setup(enemies[i]);
            if (enemies[i].IsBoss) _bossEnemyUIView.SetEnemy(enemies[i], _enemyViews[i]);
        }
        // A boss with one companion stays in the middle.
        if (hasHelper || enemies.Count == 2 && enemies.Count(enemy => enemy.IsBoss) == 1) _slots[2].HoldPlace();
    }
}
