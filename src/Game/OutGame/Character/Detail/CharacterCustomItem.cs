using Ostra.OutGame.Deck;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>An outfit or voice on a courier's page. It can be previewed and chosen or, while it is locked, tells how to get it.</summary>
public abstract class CharacterCustomItem<TItem> : Component where TItem : class
{
    CommonButton _previewButton = null!, _setButton = null!, _lockButton = null!;
    Text _name = null!;
    /// <summary>Marks the current choice. It takes the place of the button that chooses.</summary>
    Node _settingButton = null!;
    protected TItem? _item;

    protected abstract string Title { get; }
    protected abstract bool IsSet { get; }
    protected abstract bool IsUnlocked { get; }
    protected abstract void Preview();
    protected abstract void Choose();
    protected abstract void TellHowToGet();

    protected override void OnCreate()
    {
        foreach (var (button, act) in (ReadOnlySpan<(CommonButton, Action)>)[(_previewButton, Preview), (_setButton, Choose),
            (_lockButton, TellHowToGet)])
        {
            button.WhenTapped(act);
        }
    }

    public void SetData(TItem item)
    {
        _item = item;
        _name.Value = Title;
        _settingButton.Active = IsSet;
        _setButton.Node.Active = !IsSet && IsUnlocked;
        _lockButton.Node.Active = !IsUnlocked;
    }

    /// <summary>Explains that the courier's awakening unlocks the item, and offers to go there.</summary>
    protected static void ShowHowToGetPopup(int uniqId) =>
        Notices.Ask(LocalizedText.Get("skin-voice-how-to-get-title"), LocalizedText.Get("awakening-skin-voice-how-to-get-description"),
            () => DeckEditView.LeaveFor(() => SceneNavigator.ChangeScene(new CharacterAwakeningDetailSceneContext(uniqId))),
            yes: LocalizedText.Get("awakening-skin-voice-how-to-get-yes-button-text"), sound: SoundCatalogue.Se.Collect);
}
