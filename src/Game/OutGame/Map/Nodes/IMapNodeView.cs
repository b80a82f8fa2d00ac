namespace Ostra.OutGame.Map;

/// <summary>A spot on the map.</summary>
public interface IMapNodeView
{
    /// <summary>0 for a spot without a stage.</summary>
    int StageId { get; }
    void Setup(MapNode node);
    MapNode GetMapNode();

    /// <param name="justUnlocked">Whether the spot before this one has just been cleared.</param>
    void SetupBoss(MapNode node, bool justUnlocked);
    Observable<MapNode> OnClickEvent { get; }
    void ShowAnimation(string state, Action? ended);
    void PlayerCharacterAttack();
    void SetEnable(bool isEnabled);
}

/// <summary>The animations of spots. {0} stands for the number of enemies.</summary>
public static class MapNodeStates
{
    public const string ShowUnLock = "ShowUnLock", WaitUnLock = "WaitUnLock", WaitClear = "WaitClear", ShowClear = "ShowClear_01",
        ShowRankUp = "ShowClear_02",
        ShowDefaultBoss = "ShowDefault_0{0}", WaitUnLockBoss = "WaitUnLock_0{0}", WaitUnLockBossCenter = "WaitUnLock_0{0}_Center",
        ShowUnLockBoss = "ShowUnLock_0{0}", ShowLevelUpBossCenter = "ShowLevelUp_Show_0{0}_Center";
}
