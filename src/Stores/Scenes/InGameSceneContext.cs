using Ostra.InGame.Define.Parameter;

namespace Ostra;

/// <summary>The puzzle stage to play, and the label with its number. The type of the stage determines where the player returns to.</summary>
[Scene(SceneNames.InGame)]
public sealed record InGameSceneContext(StageKey Stage, string StageLabel, StageParameter StageParameter) : PlaySceneContext
{
    const string LabelWithoutNumber = "X-X";

    public InGameSceneContext(StageKey stage, string stageLabel)
        : this(stage, stageLabel, StageKind.Of(stage.Type).BuildParameter(stage)) { }

    /// <summary>Creates the context for a battle that is opened directly, without another scene before it.</summary>
    public static InGameSceneContext Direct(int stageDetailId, StageType stageType)
    {
        if (stageType is StageType.Raid or > StageType.Idle)
            Log.Error("[InGame直起動初期化エラー] 指定されたTypeのステージが実装されていません (a battle can't begin with a stage of this type)");
        return new(new StageKey(stageType == StageType.None ? StageType.Normal : stageType, stageDetailId), LabelWithoutNumber);
    }
}
