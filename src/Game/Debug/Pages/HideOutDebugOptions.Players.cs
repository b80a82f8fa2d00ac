using Kestrune;
using Ostra.OutGame.Hideout;
using Ostra.Stores;

namespace Ostra.Debugging;

/// <summary>This part: other players, by the ids that they show each other.</summary>
partial class HideOutDebugOptions
{
    const int TestPlayers = 15;

    public string DebugTravelDisplayableUserId { get; set; } = "";
    public int SyncLayoutLocateId { get; set; } = 1;
    public string SyncLayoutDisplayableUserId { get; set; } = "";

    /// <summary>Visits the player with the id above.</summary>
    public async Task TestTravel()
    {
        if (DebugTravelDisplayableUserId == "") return;
        var player = await GameApi.Instance.FetchOtherUserInformation(DebugTravelDisplayableUserId);
        await HideoutVisit.GoAsync(new(player, player.FriendParamStatus == FriendParamStatusType.Friend, player.IsLiked));
    }

    /// <summary>Registers new test players, who like this hideout.</summary>
    public async Task TestGetLike()
    {
        var host = AccountAPI.GetDisplayableUserId();
        try
        {
            for (var i = 0; i < TestPlayers; i++)
            {
                await KestruneClient.Setup(BackendConnection.Settings(), "", "");
                await KestruneClient.UpdateUserInformation(new($"debugSendLike_{i}", i, "1", i, 1, i, i, i, false, 4));
                await KestruneClient.SendLike(new(host));
            }
        }
        finally
        {
            // Log in as the player again, whatever happened.
            await GameApi.Instance.RegisterOrLoginServer();
        }
        await SocialActions.UpdateReceivedLikeInformation(CancellationToken.None);
    }

    /// <summary>Copies another player's hideout to the player's own.</summary>
    public async Task SyncLayoutInS3()
    {
        if (await UserDataSnapshots.LoadHideoutLayoutAsync(SyncLayoutDisplayableUserId, CancellationToken.None) is not { } layout)
        {
            Log.Warning($"player \"{SyncLayoutDisplayableUserId}\" has published no hideout");
            return;
        }
        Store.InTransaction(() =>
        {
            HideoutLocateApi.SetCurrentLocateId(SyncLayoutLocateId);
            HideoutServices.LocationData.SaveLocationLayout(layout.Characters, layout.Furnitures, layout.AnotherCostumes,
                layout.Background ?? LayoutSet.CreateDefault().Background.Background!);
        });
        ShowRoom();
    }
}
