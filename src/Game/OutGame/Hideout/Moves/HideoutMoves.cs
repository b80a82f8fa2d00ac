using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>Shows a courier's moves after a long tap, in the room and in the lists.</summary>
public static class HideoutMoves
{
    public static void Show(OwnedCharacterResource courier, HideoutGestureHandler gestures)
    {
        if (courier.Actions.Count == 0)
        {
            gestures.BlockWhileOpen(Notices.TellWithClose(LocalizedText.Get("designer-has-not-action-popup-title"),
                CommonTexts.GetText("nothing_hideout_aciton_desc", "")));
            return;
        }
        var moves = AppServices.PopupProvider.Provide<HideoutActionDetailPopup>();
        var wearer = WearerOf(courier);
        moves.Setup(courier, wearer);
        moves.YesButtonInput.OnClickOnce.Subscribe(_ => GoToLevelUp(wearer)).AddTo(moves);
        gestures.BlockWhileOpen(moves);
    }

    /// <summary>Returns the id of the courier itself, even if it wears a costume.</summary>
    public static int WearerOf(OwnedCharacterResource courier) =>
        courier.Category == HideoutResourceCategory.Character ? courier.ResourceId : CharacterLook.Costume(courier.ResourceId)?.CharacterUniqId ?? 0;

    /// <summary>Asks first if unsaved changes to the room would be lost.</summary>
    static void GoToLevelUp(int courier)
    {
        if (!HideoutServices.Store.HasChanges.CurrentValue) Go();
        else Notices.Ask(PopupTexts.Confirm, CommonTexts.GetText("hideout_unsaved_warning", LocalizedText.Get("designer-has-modify-popup-content")), Go,
            yes: LocalizedText.Get("designer-has-modify-popup-button-yes"));

        void Go() => SceneNavigator.ChangeScene(new CharacterLevelUpgradeSceneContext(courier));
    }
}
