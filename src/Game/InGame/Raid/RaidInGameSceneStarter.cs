/*
 * Turns the raid stage id in the scene's context into a full battle setup: stage key, one party
 * for each deck, and the effects of the skill deck.
 */
using Ostra.InGame;
using Shared.Audio;

namespace Ostra.Starter.Scene;

/// <summary>Starts a raid battle with all three teams.</summary>
public sealed class RaidInGameSceneStarter : BattleSceneStarter<RaidInGameSceneContext>
{
    const string Bgm = SoundCatalogue.Bgm.Root, StandardBgm = "bgm_battle2";

    // Only used if the scene is started directly, without a context.
    int _initRaidId = 5, _initStageId = 11;

    protected override RaidInGameSceneContext CreateDefaultContext()
    {
        // The raid and its stages are created first, so that the stage named by the context has
        // player data to work with.
        RaidAPI.GetOrCreate(_initRaidId);
        RaidStageAPI.InitializeStages(_initRaidId);
        return new(_initStageId);
    }

    /// <summary>
    /// The tuple is evaluated from left to right, so the models are first touched in the order
    /// written here.
    /// </summary>
    protected override void CreateModels() =>
        _ = (RaidInGameModel.Instance, ScoreModel.Instance, BoardModel.Instance, RaidEnemyModel.Instance, PartyModel.Instance, EffectRelayModel.Instance);

    protected override string MusicOf(StageSetup setup) =>
        Bgm + (RaidMasterAPI.GetRaidBase(setup.Key.EventId)?.IngameBgmPath ?? StandardBgm);

    protected override StageSetup BuildSetup()
    {
        var stage = RaidStageMasterAPI.GetStageByRaidStageId(Context.StageDetailId);
        // An unknown stage still gives a key, with its id kept but raid 0 and level 0.
        var key = new StageKey(StageType.Raid, Context.StageDetailId, stage?.RaidId ?? 0, stage?.StageLevel ?? 0);
        List<IReadOnlyList<PartyCharacterProfile>> teams = [.. Enumerable.Range(1, RaidDeckAPI.DeckCount)
            .Select(team => PartyLoader.LoadRaidTeam(team))];
        return StageSetupBuilder.Build(StageKind.Of(key.Type).BuildParameter(key), key, stage?.StageDetailId ?? "", "", teams,
            SkillDeckEffects.Of(SkillDeckLoader.LoadDeck()));
    }
}
