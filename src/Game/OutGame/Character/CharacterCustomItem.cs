using Ostra.Data;
using Shared.Audio;
using Shared.UI;
using ZQ.Lumenfold;

namespace Ostra.OutGame.Character;

/// <summary>One outfit or voice on a courier's page, to try, to wear, or still to win.</summary>
public abstract class CharacterCustomItem<TItem> : Component where TItem : class
{
    protected CommonButton _previewButton = null!, _setButton = null!, _lockButton = null!;
    protected Text _name = null!;
    /// <summary>Marks the one that is worn, in the place of the button.</summary>
    protected Node _settingButton = null!;
    protected TItem? _item;

    public void SetData(TItem item)
    {
        _item = item;
        BindButtons();
        RefreshView();
    }

    protected abstract void BindButtons();
    protected abstract void RefreshView();

    /// <summary>Tells that it comes with the courier's awakening, and leads there.</summary>
    protected static void ShowHowToGetPopup(int uniqId)
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>(PopupPaths.CommonPopup);
        popup.Setup(LocalizedText.Get("skin-voice-how-to-get-title"), LocalizedText.Get("awakening-skin-voice-how-to-get-description"),
            LocalizedText.Get("awakening-skin-voice-how-to-get-yes-button-text"), PopupTexts.Close, yesSe: SoundCatalogue.Se.Collect);
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => SceneNavigator.ChangeScene(SceneNames.OutGameCharacterAwakeningDetail, SceneConnectMode.Single,
            new CharacterAwakeningDetailSceneContext(SceneNames.OutGameCharacterDetail, uniqId), null, false)).AddTo(popup);
    }
}
