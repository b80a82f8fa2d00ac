using Ostra.Stores;
using Ostra.UI;

namespace Ostra.OutGame.Hideout;

/// <summary>Who has liked the room looks in. One guest after the other comes along the wall, stays for a while and goes on; a tap tells who it is.</summary>
public sealed class GuestsView : Component
{
    const float Between = 6, Stay = 9;

    HideoutGestureHandler _gestures = null!;
    Template _guestTemplate = null!;
    GuestView? _guest;
    string _userId = "";

    protected override void OnCreate()
    {
        _gestures.GroundTaps.Where(at => _guest.IsAlive() && _guest.Covers(at)).Subscribe(_ => FriendIconThumbView.OpenProfile(_userId)).AddTo(this);
        Node.Run(ReceiveAsync);
    }

    async Task ReceiveAsync()
    {
        for (var next = 0; ; next++)
        {
            await Wait.Seconds(Between, Node.Life);
            if (_gestures.IsEditMode || !HideoutServices.IsAtHome || HideoutSocialStore.Instance.ReceivedLikeInformation.CurrentValue?.LikedUsers is not { Count: > 0 } users) continue;
            var user = users[next % users.Count];
            (_guest, _userId) = (_guestTemplate.Create<GuestView>(Node), user.UserId);
            if (_guest.Dress(user.Thumbnail, user.Nickname))
            {
                await _guest.ComeAsync();
                _guest.ShowHeart();
                await Wait.Seconds(Stay, Node.Life);
                await _guest.GoAsync();
            }
            _guest.Node.Destroy();
        }
    }

    /// <summary>Guests don't stand in the way of those who furnish.</summary>
    protected override void OnUpdate()
    {
        if (_guest.IsAlive()) _guest.Node.Active = !_gestures.IsEditMode;
    }
}

/// <summary>A player in somebody else's room: the courier of their profile, with their name.</summary>
public sealed class GuestView : Component
{
    const float Pace = 7.5f, Margin = 12;
    const int Heart = 4;
    static readonly Vector2 HalfSize = new(2, 3.6f);
    static readonly Vector3 BesideHead = new(2.6f, 2.8f, 0);

    Node _figure = null!;
    WorldText _name = null!;
    Template _balloonTemplate = null!;
    LayoutElementCharacterView? _courier;

    /// <returns>False when nobody here knows the courier.</returns>
    public bool Dress(string thumbnail, string nickname)
    {
        _name.Value = nickname;
        if (ResourceLoader.LoadHideoutSdTemplate(ThumbnailKey.Parse(thumbnail))?.Create<LayoutElementCharacterView>(_figure) is not { } courier) return false;
        _courier = courier;
        Place.LocalPosition = Place.LocalPosition with { X = GridCoordinates.Left - Margin / 2 };
        return true;
    }

    public async Task ComeAsync()
    {
        await WalkAsync(FindSpot());
        _courier?.Play("Smile");
    }

    /// <summary>Where the player looks, and furniture hides least.</summary>
    float FindSpot()
    {
        var middle = Math.Clamp(Camera.Main!.Place.Position.X, GridCoordinates.Left + Margin, GridCoordinates.Right - Margin);
        Bounds[] things = [.. HideoutServices.Store.PlacedElements.Values.SelectMany(list => list).Select(placed => ((LayoutElementView)placed.View).GetSpriteAABB()).Where(box => box.Max.Y > Place.Position.Y + 1)];
        var (left, right) = (middle - Margin * .8f, middle + Margin * .8f);
        return Enumerable.Range(0, 16).Select(_ => Dice.Shared.Range(left, right)).MinBy(x => things.Where(box => box.Min.X < x + 1 && box.Max.X > x - 1).Select(box => box.Max.Y).DefaultIfEmpty().Max());
    }

    public Task GoAsync() => WalkAsync(GridCoordinates.Right + Margin / 2);

    Task WalkAsync(float to)
    {
        _courier?.Play("Walk");
        var from = Place.LocalPosition.X;
        return Tween.Value(from, to, MathF.Abs(to - from) / Pace, x => Place.LocalPosition = Place.LocalPosition with { X = x }).Of(Node).Wait(Node.Life);
    }

    public void ShowHeart()
    {
        var balloon = _balloonTemplate.Create<HideoutBalloonView>(Node);
        balloon.Place.LocalPosition = BesideHead;
        balloon.ShowEmote(Heart, null);
    }

    public bool Covers(Vector2 at)
    {
        var away = Vector2.Abs(at - new Vector2(Place.Position.X, Place.Position.Y + HalfSize.Y));
        return away.X <= HalfSize.X && away.Y <= HalfSize.Y;
    }
}
