namespace Ostra;

/// <summary>The first stages teach the game. Until each has been cleared once, the same new pieces fall every time.</summary>
public static class TutorialStages
{
    static readonly int[] Ids = [1001, 1002, 1003];

    public static bool IsFirstPlay(int stageId)
    {
        if (!Ids.Contains(stageId)) return false;
        var stage = Player.GetPlayerStageList(1)?.Find(row => row.StageId == stageId);
        return stage is null || stage.ClearCount < 1;
    }
}
