/*
 * Leads the player through the age check in a chain of popups driven by the store. The month from
 * the input popup is published for validation and comes back as either a rejection notice or a
 * request to confirm, and the confirm button registers it. A last notice then reports the
 * registration, and closing it also closes the two popups before it.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Header;

/// <summary>Asks for the player's month of birth, before a purchase or from the menu, and says when a month's limit is reached.</summary>
public sealed class AgeConfirmView : SimpleViewBase
{
    /// <summary>
    /// Both popups are remembered only so that ShowAgeRegistered can hide them at the end.
    /// </summary>
    AgeInputPopup? _ageInputPopup;
    AgeConfirmPopup? _ageConfirmPopup;

    public override void Setup()
    {
        var store = PurchaseAgeConfirmStore.Instance;
        store.AgeConfirmRequested.Subscribe(request => ShowAgeInput(request.Message, request.Ages, request.Limits)).AddTo(this);
        store.BirthMonthRejected.Subscribe(error => Tell(error.Title, error.Description)).AddTo(this);
        store.BirthMonthConfirm.Subscribe(request => ShowAgeConfirm(request.BirthMonth, request.Description)).AddTo(this);
        store.AgeRegistered.Subscribe(registered => ShowAgeRegistered(registered.Title, registered.Description)).AddTo(this);
        store.PurchaseLimitReached.Subscribe(limit => AppServices.PopupProvider.Provide<AgePurchaseLimitPopup>()
            .Setup(limit.Age, limit.Limit)).AddTo(this);
    }

    void ShowAgeInput(string text, IReadOnlyList<string> ages, IReadOnlyList<string> limits)
    {
        var popup = _ageInputPopup = AppServices.PopupProvider.Provide<AgeInputPopup>();
        popup.Setup(text, ages, limits);
        popup.OnRegister.Subscribe(month => EventBus.Instance.Publish(new ValidateBirthMonthAction(month))).AddTo(popup);
    }

    void ShowAgeConfirm(string birthMonth, string description)
    {
        var popup = _ageConfirmPopup = AppServices.PopupProvider.Provide<AgeConfirmPopup>();
        popup.Setup(birthMonth, description);
        // Runs on the life of this view and not of the popup, so closing the popup doesn't cancel
        // a registration under way.
        popup.ConfirmButtonInput.WhenTapped(() =>
            Node.Run(() => EventBus.Instance.PublishAsync(new RegisterBirthMonthAction(birthMonth), Node.Life)));
    }

    void ShowAgeRegistered(string title, string description)
    {
        // Published before the notice opens, so listeners needn't wait for the player to close it.
        EventBus.Instance.Publish(new AgeConfirmedAction());
        Tell(title, description).OnClose.Subscribe(_ =>
        {
            // Either popup may be gone by now or may never have been opened, so each is checked
            // first.
            if (_ageConfirmPopup.IsAlive()) _ageConfirmPopup!.Hide();
            if (_ageInputPopup.IsAlive()) _ageInputPopup!.Hide();
        }).AddTo(this);
    }

    static CommonPopup Tell(string title, string description) => Notices.TellWithClose(title, description, LocalizedText.Get("const-button-back"));
}
