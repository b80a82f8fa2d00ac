using Ostra.Orrisel.UploadUserData.Deck;

namespace Ostra.Stores;

/// <summary>What others get to see. The type of a failure tells support which report it was.</summary>
partial class UserProfileStore
{
    Task OnSyncAsync(SyncProfileAction action, CancellationToken cancellation) => SyncProfile(cancellation);

    /// <exception cref="Code27302TextException">The report didn't arrive. What was changed stays changed.</exception>
    public Task SyncProfile(CancellationToken cancellation)
    {
        LoadProfile();
        return ReportAsync(cancellation);
    }

    async Task ReportAsync(CancellationToken cancellation)
    {
        await SendAsync(isRoomEdited: false, failure => new Code27302TextException(failure, AccountAPI.GetDisplayableUserId()),
            cancellation);
        ProfileUpdated.Publish();
    }

    async Task OnSyncWithDeckAsync(SyncProfileAndDeckAction action, CancellationToken cancellation)
    {
        await SyncProfile(cancellation);
        await ShareDeckAsync(failure => new Code1302TextException(failure, AccountAPI.GetDisplayableUserId()), cancellation);
    }

    async Task OnRegisterInitialAsync(RegisterInitialProfileAction action, CancellationToken cancellation)
    {
        await SendAsync(isRoomEdited: false, failure => new Code27302Exception(failure), cancellation);
        await ShareDeckAsync(failure => new Code1302Exception(failure), cancellation);
    }

    Task OnUpdateLayoutScoreAsync(UpdateLayoutScoreAction action, CancellationToken cancellation) =>
        SendLayoutScore(action.Score, cancellation);

    public Task SendLayoutScore(int score, CancellationToken cancellation)
    {
        NoteChange(() => StatusAPI.SetHideoutLayoutScore(score));
        return SendAsync(isRoomEdited: true, failure => new Code27302OtherTextException(failure, AccountAPI.GetDisplayableUserId()),
            cancellation);
    }

    /// <summary>Until others have heard of it, it is sent again when the player comes home, also after the game has ended in the middle.</summary>
    static void NoteChange(Action? change = null) => RecordStore.Instance.InTransaction(() =>
    {
        change?.Invoke();
        if (StatusAPI.GetIsNoNeedUploadUserData()) StatusAPI.SetIsNoNeedUploadUserData(false);
    });

    async Task SendAsync(bool isRoomEdited, Func<Exception, Exception> wrap, CancellationToken cancellation)
    {
        // Kept by the backend, used by nobody.
        const int maxTotalPower = 0;
        try
        {
            await GameApi.Instance.UpdateUserInformation(
                AccountAPI.GetNickName(), maxTotalPower, StatusAPI.GetThumbnailKey(), StatusAPI.GetLevel(), StatusAPI.GetTitleId(),
                StatusAPI.GetDeckPower(),
                StatusAPI.GetHighestDeckPower(), StatusAPI.GetHideoutLayoutScore(), isRoomEdited, StatusAPI.GetAgeBand(), cancellation);
            StatusAPI.SetIsNoNeedUploadUserData(true);
        }
        catch (Exception failure)
        {
            NoteChange();
            // Nobody waits for an answer any more.
            cancellation.ThrowIfCancellationRequested();
            throw wrap(failure);
        }
    }

    static async Task ShareDeckAsync(Func<Exception, Exception> wrap, CancellationToken cancellation)
    {
        try
        {
            await UserDataSnapshots.SaveDeckAsync(AccountAPI.GetDisplayableUserId(), CurrentDeck(), cancellation);
        }
        catch (Exception failure) when (!cancellation.IsCancellationRequested)
        {
            throw wrap(failure);
        }
    }

    static IEnumerable<UserDeckCharaForJson> CurrentDeck() =>
        from slot in DeckAPI.GetCurrentDeck()
        let character = CharacterAPI.Find(slot.ChracterSlot)
        where character is not null
        select new UserDeckCharaForJson(character.UniqId, CharacterLook.WornCostume(character.UniqId)?.AnotherCostumeSkinId ?? 0,
            character.Exp, character.LimitBreakCount, character.SkillLevel, CharacterLook.CurrentRarity(character.UniqId));
}
