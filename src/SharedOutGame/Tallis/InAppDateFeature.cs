using System.Globalization;

namespace SharedOutGame.Tallis;

/// <summary>Passes the server's time to the game and, once the game's day is over, sets the time of the next day change.</summary>
public sealed class InAppDateFeature : IInAppDateFeature
{
    readonly ServerTimeReceiver _receiver = new();
    IInAppDateAdapter _adapter = null!;

    public void Initialize(IInAppDateAdapter adapter)
    {
        _adapter = adapter;
        _receiver.Initialize(adapter);
    }

    public async Task UpdateInAppDate(CancellationToken cancellation)
    {
        await _receiver.ReceiveServerTime(cancellation);
        var next = Guard(() => _adapter.NextDateUpdateAt, "日付取得に失敗 NextDateUpdateAt (the game didn't tell it)",
            UpdateInAppDateFailReason.FailGetNextDateUpdateAt);
        var now = Guard(() => _adapter.Now, "日付取得に失敗 Now (the game didn't tell it)", UpdateInAppDateFailReason.FailGetNow);
        var time = Guard(() => _adapter.DateResetTime, "日付更新時間取得に失敗 DateUpdateAt (the game didn't tell it)",
            UpdateInAppDateFailReason.FailDateUpdateAtt);
        // A date that is further away than a day was set while the clock was wrong.
        if (next <= now || next > now.AddDays(1)) UpdateNextDateUpdateAt(next, now, time);
    }

    /// <summary>Sets the next day change to the first reset time after now. One that is already past would end every session.</summary>
    public void UpdateNextDateUpdateAt(DateTime current, DateTime now, TimeSpan time)
    {
        string Text(DateTime date) => date.ToString(_adapter.DateFormat, CultureInfo.InvariantCulture);
        Guard(() =>
        {
            var next = now.Date + time;
            if (next <= now) next = next.AddDays(1);
            Log.Debug($"[Tallis] UpdateNextDateUpdateAt current:{Text(current)}, next:{Text(next)}");
            _adapter.SetNextDateUpdateAt(next);
            return next;
        }, $"UpdateNextDateUpdateAtに失敗 nextDateUpdateAt : {Text(current)} (the game refused it)",
        UpdateInAppDateFailReason.FailUpdateNextDateUpdateAt);
    }

    T Guard<T>(Func<T> step, string message, UpdateInAppDateFailReason reason)
    {
        try
        {
            return step();
        }
        catch (Exception failure)
        {
            throw new UpdateInAppDateException(message, failure, _adapter, reason);
        }
    }
}
