using Ostra.InGame;
using Ostra.InGame.UI;
using Ostra.InGame.View;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.Starter.Scene;

/// <summary>Starts a battle: the models first, then the views, then the battle itself.</summary>
public abstract class BattleSceneStarter<TContext> : OstraSceneStarter<TContext> where TContext : SceneContextBase
{
    const int SeedCount = 10_000_000;
    const string BgmGroup = SoundCatalogue.Group.Bgm.Root;

    InGameRootView _rootView = null!;
    // Only applies if the scene is started directly, without a context.
    bool _dontShuffleInEditor;

    protected override bool ClearsBus => true;

    /// <summary>Creates the models. They handle messages in the order in which they are created.</summary>
    protected abstract void CreateModels();
    protected abstract StageSetup BuildSetup();
    protected abstract string MusicOf(StageSetup setup);

    protected override void OnLaunch()
    {
        var shuffles = HasContext || !_dontShuffleInEditor;
        CreateModels();
        _rootView.Setup();

        var seed = Dice.Effects.Range(0, SeedCount);
        Dice.Shared.Seed(seed);
        var setup = BuildSetup();
        foreach (var character in (setup.Party?.Decks ?? []).SelectMany(team => team))
            ResourceLoader.LoadSdCostumeTemplate(character.CharacterUniqId);
        EventBus.Instance.Publish(new InGameInitializeMessage(setup, seed, shuffles));
        GroupLevelStore.Instance.Initialize();
        EventBus.Instance.Publish(new RequestVipPassStateAction());
        AudioMixerOperator.Instance.Stop(BgmGroup);
        AudioMixerOperator.Instance.Play(BgmGroup, MusicOf(setup), isLoop: true, bindOnScene: false);
        Input.MultiTouch = false;
        // A player who quits while the board is at rest has left the stage. In the middle of a
        // move, the stage counts as interrupted, and its cost is refunded when the game starts again.
        App.Quitting.Where(_ => IsAt(InGameInterruptionState.OnInGame)).Subscribe(_ => EndRecord()).AddTo(this);
    }

    protected override void OnLaunched()
    {
        Node.Add<GarbageCollector>();
        EventBus.Instance.Publish(new InGameSceneReadyMessage());
    }

    /// <summary>Does nothing, as taps belong to the board.</summary>
    protected override void SetupTapEffect() { }

    /// <summary>A stage is played to its end: only the session is renewed, and nothing else interrupts it.</summary>
    protected override Task<bool> CheckAfterPauseAsync() => RaidClock.WaitForAsync(ResumeCheck.SignInAsync(Node.Life));

    protected override void OnDestroy()
    {
        EndRecord();
        // The ambient sounds over the board.
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs1);
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs2);
        base.OnDestroy();
    }

    /// <summary>Records that the player has left the stage, so that it doesn't count as interrupted.</summary>
    static void EndRecord()
    {
        if (LastInGameStateAPI.Get() is not null && !IsAt(InGameInterruptionState.CompleteInGame))
            EventBus.Instance.Publish(new PuzzleLogStateMessage(InGameInterruptionState.CompleteInGame));
    }

    static bool IsAt(InGameInterruptionState state) => LastInGameStateAPI.Get()?.InGameInterruptionState == (int)state;
}
