using Shared.Utility;

namespace Ostra.Stores;

/// <summary>What the title screen shows about the player before the game has started.</summary>
/// <param name="UserId">"0" for a player who has none yet.</param>
/// <param name="Country">Determines the picture.</param>
public sealed record TitleDisplayInfo(string AppVersion, string UserId, float BgmVolume, float SeVolume, CountryType Country);

/// <summary>Tells the title screen what to show. If the player's database can't be read, this comes from the settings.</summary>
public sealed class TitleInfoStore : LazySingleton<TitleInfoStore>
{
    public Signal<TitleDisplayInfo> TitleDisplayInfoChanged { get; } = new();

    public void PublishTitleDisplayInfo() => TitleDisplayInfoChanged.Publish(Read());

    static TitleDisplayInfo Read()
    {
        var store = RecordStore.Instance;
        // The first title screen comes before the database is opened.
        if (!store.IsSetUp) return FromSettings();
        try
        {
            var account = store.Load<PlayerAccountRecord>();
            var options = store.Load<PlayerOptionRecord>();
            var status = store.Load<PlayerStatusRecord>();
            var userId = account?.DisplayableUserId is { Length: > 0 } id ? id : AppConstants.UnsetText;
            var country = (CountryType)(status?.StayCountryId ?? (int)CountryType.Japan);
            return new(App.Version, userId, options?.BgmVolume ?? 1, options?.SeVolume ?? 1, country);
        }
        catch (Exception unread)
        {
            Log.Info($"the title screen uses the settings, not the database: {unread.Message}");
            return FromSettings();
        }
    }

    static TitleDisplayInfo FromSettings() => new(App.Version, Settings.GetText(SettingKeys.TitleDisplayUserId, AppConstants.UnsetText), 1, 1,
        (CountryType)Settings.GetInt(SettingKeys.LoadingImageCountryId));
}
