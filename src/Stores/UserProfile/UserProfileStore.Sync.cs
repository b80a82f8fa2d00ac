using Ostra.Orrisel.UploadUserData.Deck;

namespace Ostra.Stores;

/// <summary>This part: sends what other players see. The type of an exception tells support which request has failed.</summary>
partial class UserProfileStore
{
    Task OnSyncAsync(SyncProfileAction action, CancellationToken cancellation) => SyncProfile(cancellation);

    /// <exception cref="Code27302TextException">The profile couldn't be sent. The player's changes are kept all the same.</exception>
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

    /// <summary>
    /// Saves a change, and marks the profile as not sent. Until that has succeeded, it is sent again whenever the player comes to the map, even after a crash.
    /// </summary>
    static void NoteChange(Action? change = null) => RecordStore.Instance.InTransaction(() =>
    {
        change?.Invoke();
        if (StatusAPI.GetIsNoNeedUploadUserData()) StatusAPI.SetIsNoNeedUploadUserData(false);
    });

    async Task SendAsync(bool isRoomEdited, Func<Exception, Exception> wrap, CancellationToken cancellation)
    {
        // The backend stores this value, but nothing uses it.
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
            // Don't report the failure if the caller has stopped waiting.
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
