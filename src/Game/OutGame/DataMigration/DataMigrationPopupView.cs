/*
 * Connects DataMigrationStore with the popups of the migration. Streams of the store open or
 * update popups, and the player's choices go back over the EventBus. Simple steps travel as a
 * DataMigrationCommand through GoOn, while validating, uploading and downloading are async actions
 * that Run covers with the loading screen. The view keeps no progress of its own, so what comes
 * next depends on what the store emits.
 */
using Ostra.Stores;

namespace Ostra.OutGame.DataMigration;

/// <summary>Opens the popup that the store asks for, and hands on what the player does there.</summary>
public sealed class DataMigrationPopupView : SimpleViewBase
{
    static DataMigrationStore Store => DataMigrationStore.Instance;

    public override void Setup()
    {
        Store.AgreementText.Subscribe(ShowAgreementPopup).AddTo(this);
        Store.ShowMigrationPopup.Subscribe(_ => ShowDataMigrationPopup()).AddTo(this);
        Store.ConfirmUpload.Subscribe(question =>
        {
            // Has to come first, as the flag read on the next line is expected to reflect this
            // check. If it is false, no question is opened here.
            EventBus.Instance.Publish(new CheckCanPutMigrationDataAction());
            if (Store.CanPutMigrationData) Confirm(question.Warnings, question.ButtonTitle, new PutMigrationDataAction());
        }).AddTo(this);
        Store.IssuedCredentials.Subscribe(issued => Provide<DataMigrationPutMigrationDataResultPopup>().Setup(issued.Id, issued.Password))
            .AddTo(this);
        Store.ConfirmDownload.Subscribe(question => Confirm(question.Warnings, question.ButtonTitle,
            new DoDataMigrationAction(question.Id, question.Password))).AddTo(this);
        Store.MigrationSucceeded.Subscribe(_ => ShowSuccessPopup()).AddTo(this);
        Store.ErrorPopup.Subscribe(error => Provide<DataMigrationErrorPopup>().Setup(error)).AddTo(this);
    }

    static T Provide<T>() where T : BasePopup => AppServices.PopupProvider.Provide<T>();

    static void GoOn(DataMigrationCommand command) => EventBus.Instance.Publish(new DataMigrationCommandAction(command));

    static void ShowAgreementPopup(string text)
    {
        var popup = Provide<DataMigrationAgreementPopup>();
        // With a server the hint is empty and the text would start with two line breaks, which
        // TrimStart removes.
        popup.Setup($"{DataMigrationPopup.FolderHint}\n\n{text}".TrimStart());
        Leave(popup.CloseButtonInput, DataMigrationCommand.Close);
        Leave(popup.YesButtonInput, DataMigrationCommand.ShowDataMigrationPopup);

        // Hides the popup without an animation before sending the command, so that it is gone when
        // the next popup opens.
        void Leave(IButtonInput button, DataMigrationCommand next) => button.OnClickOnce.Subscribe(_ =>
        {
            popup.HideImmediately();
            GoOn(next);
        }).AddTo(popup);
    }

    void ShowDataMigrationPopup()
    {
        var popup = Provide<DataMigrationPopup>();
        popup.Setup();
        Store.HasMigrationData.Subscribe(popup.UpdateHasMigrationDataView).AddTo(popup);
        Store.OwnMigrationData.Subscribe(own => popup.UpdateSelfMigrationDataInformation(own.Id, own.Password, own.BackupDate))
            .AddTo(popup);
        // Skips the first value, so the popup keeps its initial button states until the store
        // sends another one.
        Store.ButtonsEnabled.Skip(1).Subscribe(popup.SetAllButtonEnabled).AddTo(popup);
        Store.ValidationFailed.Subscribe(_ => popup.ClearEditBox()).AddTo(popup);
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ =>
        {
            popup.HideImmediately();
            GoOn(DataMigrationCommand.Close);
        }).AddTo(popup);
        popup.Created.Subscribe(_ => GoOn(DataMigrationCommand.ConfirmPutMigrationData)).AddTo(popup);
        popup.OnMigrate.Subscribe(typed => Run(new ValidateMigrationDataAction(typed.Id, typed.Password))).AddTo(popup);
    }

    void Confirm<T>(IReadOnlyList<string> lines, string buttonTitle, T action) where T : IAsyncAction
    {
        var popup = Provide<DataMigrationConfirmWithCheckBoxPopup>();
        popup.Setup(lines, buttonTitle);
        // Tied to the view and not to the popup, so the subscription does not depend on how long
        // the popup lives.
        popup.OnConfirm.Subscribe(_ => Run(action)).AddTo(this);
    }

    void Run<T>(T action) where T : IAsyncAction =>
        Node.Run(() => LoadingScreen.Instance.CoverAsync(() => EventBus.Instance.PublishAsync(action, Node.Life)));

    void ShowSuccessPopup()
    {
        var popup = Provide<DataMigrationSuccessPopup>();
        // Subscribed before Setup, so that the closing cannot be missed; only then is the
        // migration reported as completed.
        popup.OnClose.Subscribe(_ => GoOn(DataMigrationCommand.MigrationCompleted)).AddTo(this);
        popup.Setup();
    }
}
