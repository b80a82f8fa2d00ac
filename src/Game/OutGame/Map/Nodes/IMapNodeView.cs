namespace Ostra.OutGame.Map;

/// <summary>What stands on a spot of the map.</summary>
public interface IMapNodeView
{
    /// <summary>0 where nothing is played.</summary>
    int StageId { get; }
    void Setup(MapNode node);
    MapNode GetMapNode();

    /// <param name="justUnlocked">The spot before was cleared right now.</param>
    void SetupBoss(MapNode node, bool justUnlocked);
    Observable<MapNode> OnClickEvent { get; }
    void ShowAnimation(string state, Action? ended);
    void PlayerCharacterAttack();
    void SetEnable(bool isEnabled);
}

/// <summary>The movements that spots have. {0} stands for the number of enemies.</summary>
public static class MapNodeStates
{
    public const string ShowUnLock = "ShowUnLock", WaitUnLock = "WaitUnLock", WaitClear = "WaitClear", ShowClear = "ShowClear_01",
        ShowRankUp = "ShowClear_02",
        ShowDefaultBoss = "ShowDefault_0{0}", WaitUnLockBoss = "WaitUnLock_0{0}", WaitUnLockBossCenter = "WaitUnLock_0{0}_Center",
        ShowUnLockBoss = "ShowUnLock_0{0}", ShowLevelUpBossCenter = "ShowLevelUp_Show_0{0}_Center";
}
