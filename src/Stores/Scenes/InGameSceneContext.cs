using Ostra.InGame.Define.Parameter;

namespace Ostra;

/// <summary>The puzzle stage that is played, and where its number stands. The type decides where the player returns to.</summary>
/// <param name="StageDetailId">The stage's id in the master data.</param>
[Scene(SceneNames.InGame)]
public sealed record InGameSceneContext(string SourceSceneName, StageParameter StageParameter, string StageLabel, int StageDetailId, StageType StageType)
    : SceneContextBase(SourceSceneName)
{
    const string DirectLabel = "X-X";

    public InGameSceneContext(string source, int stageDetailId, string stageLabel, StageType stageType)
        : this(source, StageMasterAPI.BuildStageParameter(stageType, stageDetailId, withEnemies: true), stageLabel, stageDetailId, stageType) { }

    /// <summary>A stage of an event; others have no parameter here.</summary>
    /// <param name="stageValue">The level at which it is played.</param>
    public InGameSceneContext(string source, int eventId, int stageDetailId, string stageLabel, int stageValue, StageType stageType = StageType.Marathon)
        : this(source, EventParameter(stageType, eventId, stageDetailId, stageValue), stageLabel, stageDetailId, stageType) { }

    /// <summary>For a scene that was opened on its own.</summary>
    public static InGameSceneContext Direct(int stageDetailId, StageType stageType)
    {
        if (stageType is StageType.Raid or > StageType.Idle) Log.Error("[InGame直起動初期化エラー] 指定されたTypeのステージが実装されていません");
        return new("InGame", stageDetailId, DirectLabel, stageType == StageType.None ? StageType.Normal : stageType);
    }

    static StageParameter EventParameter(StageType type, int eventId, int stageDetailId, int stageValue) => type switch
    {
        StageType.Marathon => StageMasterAPI.BuildMarathonStageParameter(eventId, stageDetailId, stageValue),
        StageType.Idle => StageMasterAPI.BuildIdleStageParameter(stageDetailId, stageValue),
        _ => StageParameter.None,
    };
}
