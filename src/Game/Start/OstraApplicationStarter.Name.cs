using Ostra.Stores;

namespace Ostra;

/// <summary>This part asks a new player for a name.</summary>
public sealed partial class OstraApplicationStarter
{
    /// <summary>Does nothing unless this is the player's current tutorial step.</summary>
    static async Task AskNameAsync(CancellationToken token)
    {
        var bus = EventBus.Instance;
        var tutorial = TutorialStore.Instance;
        var profile = UserProfileStore.Instance;
        tutorial.Initialize();
        if (tutorial.Step.CurrentValue != TutorialStep.InputUserName) return;
        bus.Publish(new ReloadProfileAction());
        await AskAsync<NameInputPopup>(popup =>
        {
            profile.NicknameCheck.Subscribe(popup.ReflectRenameResult).AddTo(popup);
            popup.Typed.Subscribe(text => bus.Publish(new ValidateNicknameAction(text))).AddTo(popup);
            popup.InputObservable.Subscribe(_ => Clean()).AddTo(popup);
            profile.ProfileUpdated.Take(1).Subscribe(_ =>
            {
                bus.Publish(new AdvanceTutorialStepAction());
                popup.Hide();
            }).AddTo(popup);
            popup.Setup(profile.Profile?.Nickname ?? "");
            bus.Publish(new ValidateNicknameAction(popup.InputNameText));
            popup.YesButtonInput.WhenTapped(() =>
            {
                Clean();
                if (profile.NicknameCheck.CurrentValue == NameValidationResult.Ok)
                    popup.Node.Run(() => RenameAsync(profile.NicknameCandidate, token));
            });

            // Removes characters that names can't have, once the player has finished typing.
            void Clean() => popup.InputNameText = profile.NicknameCandidate;
        }, token);
    }

    static async Task RenameAsync(string name, CancellationToken token)
    {
        try
        {
            await EventBus.Instance.PublishAsync(new ChangeNicknameAction(name), token);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            var content = failure is WrappedException
                ? $"{ExceptionTexts.UserProfileFailedRename}\n"
                    + LocalizedText.Format("ostra-application-starter-error-code-label", ErrorCodes.ProfileErrorCode(failure))
                : ExceptionTexts.UnexpectedException;
            Notices.TellWithClose(PopupTexts.Confirm, content);
        }
    }
}
