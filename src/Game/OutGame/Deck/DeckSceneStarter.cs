using Ostra.Stores;

namespace Ostra.OutGame.Deck;

/// <summary>Where the player puts teams together, for a stage or for later.</summary>
public sealed class DeckSceneStarter : OstraSceneStarter<DeckSceneContext>
{
    DeckRootView _rootView = null!;

    protected override bool ClearsBus => true;
    protected override DeckSceneContext CreateDefaultContext() => new(SceneNames.OutGameCharacterTop, 1, null, null, "");

    protected override void OnLaunch()
    {
        _rootView.Setup();
        DeckStore.Instance.Initialize(Context.SourceSceneName, Context.DeckNumber, Context.DeckEntries, Context.SourceStageDetail);
        DeckStore.Instance.RegisterActions();
        SetUpLists(Context.SourceStageDetail);
        TutorialStore.Instance.Initialize();
        // The finished team is shared with the profile.
        UserProfileStore.Instance.RegisterActions();
        GiftBoxStore.Instance.RegisterActions();
        PlayBgm("Audio/BGM/bgm_outgame");
    }

    /// <summary>Lists of couriers and keepsakes, sorted as the player left them.</summary>
    /// <param name="stage">A stage that doesn't take everybody has a list of its own.</param>
    internal static void SetUpLists(StageDeckArgumentDto? stage)
    {
        CharacterStore.Instance.Initialize(0, stage);
        CharacterStore.Instance.InventoryListRegisterAction();
        CharacterStore.Instance.CharacterParameterRegisterAction();
        SupportCardListStore.Instance.Initialize();
        SupportCardListStore.Instance.RegisterActions();
    }
}
