using Ostra.InGame;
using Ostra.InGame.View;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.Starter.Scene;

/// <summary>Starts a puzzle stage: the models first, then the views, then the stage itself.</summary>
public sealed class InGameSceneStarter : OstraSceneStarter<InGameSceneContext>
{
    const int Seeds = 10_000_000;
    const string BgmGroup = "BGM", Bgm = "Audio/BGM/bgm_battle{0}";

    InGameRootView _rootView = null!;
    // For a scene that is opened on its own.
    StageType _stageTypeInEditor;
    int _initStageDetailId = 100801;
    bool _dontShuffleInEditor;

    protected override InGameSceneContext CreateDefaultContext() => InGameSceneContext.Direct(_initStageDetailId, _stageTypeInEditor);

    protected override void OnLaunch()
    {
        var shuffles = HasContext || !_dontShuffleInEditor;
        CreateModels();
        if (Context.Stage.Type == StageType.Marathon) MarathonEventModel.Instance.Initialize(Context.Stage.EventId);
        _rootView.Setup();

        var seed = Dice.Engine.Range(0, Seeds);
        Dice.Shared.Seed(seed);
        var setup = BuildSetup(Context);
        foreach (var character in setup.Party?.ActiveDeck ?? []) ResourceLoader.LoadSdCostumeTemplate(character.CharacterUniqId);
        EventBus.Instance.Publish(new InGameInitializeMessage(setup, seed, shuffles));
        RegisterStores();
        AudioMixerOperator.Instance.Stop(BgmGroup);
        AudioMixerOperator.Instance.Play(BgmGroup, string.Format(Bgm, setup.BgmId), isLoop: true, bindOnScene: false);
        Input.MultiTouch = false;
        App.Quitting.Subscribe(_ => EndRecord()).AddTo(this);
    }

    protected override void OnLaunched()
    {
        Node.Add<QuietMemory>();
        EventBus.Instance.Publish(new InGameSceneReadyMessage());
    }

    /// <summary>Taps belong to the board.</summary>
    protected override void SetupTapEffect() { }

    /// <summary>A stage is played to its end: nothing that is new in the world interrupts it.</summary>
    protected override Task CheckAfterPauseAsync() => ResumeCheck.SignInAsync(Node.Life);

    /// <summary>They answer messages from now on, in this order.</summary>
    static void CreateModels()
    {
        StageHost.Current = new OutGameStageHost();
        _ = (StageSession.Instance, ScoreModel.Instance, BoardModel.Instance, EnemyManager.Instance, PartyModel.Instance, EffectRelayModel.Instance);
    }

    /// <summary>What the stage's results change.</summary>
    void RegisterStores()
    {
        GroupLevelStore.Instance.Initialize();
        CollectingStore.Instance.RegisterActions();
        MapStore.Instance.RegisterActions();
        TrainingStageStore.Instance.RegisterActions();
        if (Context.Stage.Type == StageType.Special) SpecialStageStore.Instance.RegisterActions();
        TutorialStore.Instance.Initialize();
        OptionStore.Instance.Initialize();
        OptionStore.Instance.RegisterActions();
        UserProfileStore.Instance.RegisterActions();
        CurrencyWalletStore.Instance.Initialize();
        CurrencyWalletStore.Instance.RegisterActions();
        InventoryStore.Instance.Initialize();
        InventoryStore.Instance.RegisterActions();
        StaminaStore.Instance.Initialize();
        StaminaStore.Instance.RegisterActions();
        GiftBoxStore.Instance.Initialize();
        GiftBoxStore.Instance.RegisterActions();
        ChallengeTicketStore.Instance.Initialize();
        ChallengeTicketStore.Instance.RegisterActions();
        VipPassStore.Instance.Initialize();
        VipPassStore.Instance.RegisterActions();
        EventBus.Instance.Publish(new RequestVipPassStateAction());
        GasolineStore.Instance.Initialize();
        GasolineStore.Instance.RegisterActions();
        TrainingBoostStore.Instance.Initialize();
        BankStore.Instance.Initialize();
        BankStore.Instance.RegisterActions();
    }

    static StageSetup BuildSetup(InGameSceneContext context)
    {
        var detail = StageKind.Of(context.Stage.Type).FindRow(context.Stage)?.StageDetailId ?? "";
        var bike = SkillDeckEffects.Of(SkillDeckLoader.LoadDeck());
        var team = PartyLoader.Load(DeckAPI.GetCurrentDeck().Where(slot => slot.ChracterSlot > 0), StageSetupBuilder.GainedExp(context.StageParameter, bike));
        return StageSetupBuilder.Build(context.StageParameter, context.Stage, detail, context.StageLabel, [team], bike);
    }

    protected override void OnDestroy()
    {
        EndRecord();
        EventBus.Instance.Destroy();
        base.OnDestroy();
    }

    /// <summary>The player has left: the stage counts as ended, not as broken off.</summary>
    static void EndRecord()
    {
        if (LastInGameStateAPI.Get() is { InGameInterruptionState: not (int)InGameInterruptionState.CompleteInGame })
            EventBus.Instance.Publish(new PuzzleLogStateMessage(InGameInterruptionState.CompleteInGame));
    }
}
