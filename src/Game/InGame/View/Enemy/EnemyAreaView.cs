/*
 * Reacts to each new list of enemies by handing every model to the view with the same index and
 * then setting that view's position and scale. Height and scale depend on the enemy's kind and on
 * whether a boss is present; the column depends on the number and kinds of enemies. Setup only
 * subscribes, and skips the first value delivered.
 */
namespace Ostra.InGame.View;

/// <summary>Places the enemies above the board: a boss in the middle, the others beside it and further back.</summary>
public sealed class EnemyAreaView : SimpleViewBase
{
    List<EnemyView> _enemyViews = [];
    /// <summary>Where attacks strike the board, from left to right.</summary>
    List<Node> _effectPositions = [];
    PuzzleView _puzzleView = null!;
    float _rightPositionX = 2.16f, _rightHalfPositionX = 1.08f;
    float _normalEnemyPositionY = -1.6f, _normalWithBossEnemyPositionY = -.85f, _bossEnemyPositionY = -1.45f;
    float _normalEnemyScaleRate = .5f, _normalWithBossEnemyScaleRate = .37f, _bossEnemyScaleRate = .55f;

    public IReadOnlyList<EnemyView> EnemyViews => _enemyViews;

    public override void Setup() => EnemySide.Current.Enemies.Skip(1).Subscribe(OnEnemiesChanged).AddTo(this);

    void OnEnemiesChanged(IReadOnlyList<EnemyModel> enemies)
    {
        // Zip ends with the shorter list, as the loop below does, so enemies beyond the last view
        // are not shown.
        foreach (var (enemy, view) in enemies.Zip(_enemyViews)) view.Setup(enemy, _effectPositions, _puzzleView);
        var own = Assets.Has(BossEnemyPositionParameters.Path)
            ? Assets.Load<BossEnemyPositionParameters>(BossEnemyPositionParameters.Path) : null;
        var hasBoss = enemies.Any(enemy => enemy.IsBoss);
        for (var i = 0; i < Math.Min(enemies.Count, _enemyViews.Count); i++)
        {
            var place = _enemyViews[i].Place;
            // A main boss gets its own place. Anyone else moves back when a boss is present: y
            // -0.85 and scale 0.37 instead of -1.6 and 0.5.
            var (y, scale) = enemies[i].Kind.IsMainBoss() ? BossPlace(enemies[i], own) : NormalPlace(hasBoss);
            place.LocalPosition = new(Column(i, enemies), y, 0);
            place.LocalScale = new(scale, scale, 1);
        }
    }

    (float Y, float Scale) NormalPlace(bool hasBoss) =>
        hasBoss ? (_normalWithBossEnemyPositionY, _normalWithBossEnemyScaleRate) : (_normalEnemyPositionY, _normalEnemyScaleRate);

    (float Y, float Scale) BossPlace(EnemyModel boss, BossEnemyPositionParameters? own)
    {
        var key = ResourceLoader.GetCharacterKey(boss.CharacterUniqId);
        // Without the asset, or without a row for this character, the default boss place applies.
        var place = own?.Parameters.Find(row => row.ResourceId == key);
        return place is null ? (_bossEnemyPositionY, _bossEnemyScaleRate) : (place.BossPositionY, place.Scale);
    }

    /// <summary>
    /// Three enemies stand at -2.16, 0 and 2.16. A boss at 0 has its helper at -2.16, and two
    /// ordinary enemies stand at -1.08 and 1.08.
    /// </summary>
    float Column(int i, IReadOnlyList<EnemyModel> enemies) => enemies.Count switch
    {
        1 => 0,
        // A boss with a helper stays in the middle.
        2 when enemies[1].Kind == EnemyKind.BossSub => _rightPositionX * -i,
        // A boss with one companion stands where it would with two.
        2 => enemies.Count(enemy => enemy.IsBoss) == 1 ? _rightPositionX * (i - 1) : _rightHalfPositionX * (2 * i - 1),
        _ => _rightPositionX * (i - 1),
    };
}
