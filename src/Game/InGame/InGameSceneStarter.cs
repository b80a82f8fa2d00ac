using Ostra.InGame;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.Starter.Scene;

/// <summary>Starts a puzzle stage with the player's current team.</summary>
public sealed class InGameSceneStarter : BattleSceneStarter<InGameSceneContext>
{
    const string Bgm = SoundCatalogue.Bgm.InGame;

    // Only used if the scene is started directly, without a context.
    StageType _stageTypeInEditor;
    int _initStageDetailId = 100801;

    protected override InGameSceneContext CreateDefaultContext() => InGameSceneContext.Direct(_initStageDetailId, _stageTypeInEditor);

    protected override void CreateModels()
    {
        _ = (StageSession.Instance, ScoreModel.Instance, BoardModel.Instance, EnemyManager.Instance, PartyModel.Instance,
            EffectRelayModel.Instance);
        if (Context.Stage.Type == StageType.Marathon) MarathonEventModel.Instance.Initialize(Context.Stage.EventId);
    }

    protected override string MusicOf(StageSetup setup) => string.Format(Bgm, setup.BgmId);

    protected override StageSetup BuildSetup()
    {
        var detail = StageKind.Of(Context.Stage.Type).FindRow(Context.Stage)?.StageDetailId ?? "";
        var bike = SkillDeckEffects.Of(SkillDeckLoader.LoadDeck());
        var team = PartyLoader.Load(DeckAPI.GetCurrentDeck().Where(slot => slot.ChracterSlot > 0),
            StageSetupBuilder.GainedExp(Context.StageParameter, bike));
        return StageSetupBuilder.Build(Context.StageParameter, Context.Stage, detail, Context.StageLabel, [team], bike);
    }
}
