using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>Shows players who have liked the room as guests. One after the other comes in, stays for a while and leaves; a tap opens their profile.</summary>
public sealed class GuestsView : Component
{
    const float SecondsBetweenGuests = 6, StaySeconds = 9;

    HideoutGestureHandler _gestures = null!;
    Template _guestTemplate = null!;
    GuestView? _guest;
    string _userId = "";

    protected override void OnCreate()
    {
        _gestures.TapGuest = TapGuest;
        Node.Run(ReceiveAsync);
    }

    bool TapGuest(Vector2 at)
    {
        if (!_guest.IsAlive() || !_guest.Covers(at)) return false;
        FriendIconThumbView.OpenProfile(_userId);
        return true;
    }

    async Task ReceiveAsync()
    {
        for (var next = 0; ; next++)
        {
            await Wait.Seconds(SecondsBetweenGuests, Node.Life);
            if (_gestures.IsEditMode || !HideoutServices.IsAtHome) continue;
            if (HideoutSocialStore.Instance.ReceivedLikeInformation.CurrentValue?.LikedUsers is not { Count: > 0 } users) continue;
            var user = users[next % users.Count];
            _guest = _guestTemplate.Create<GuestView>(IHideoutSceneContext.Current.LayoutElementRoot);
            _userId = user.UserId;
            if (_guest.Dress(user.Thumbnail, user.Nickname))
            {
                await _guest.ComeAsync();
                _guest.ShowHeart();
                await Wait.Seconds(StaySeconds, Node.Life);
                await _guest.GoAsync();
            }
            _guest.Node.Destroy();
        }
    }

    /// <summary>Hides the guest in edit mode.</summary>
    protected override void OnUpdate()
    {
        if (_guest.IsAlive()) _guest.Node.Active = !_gestures.IsEditMode;
    }
}
