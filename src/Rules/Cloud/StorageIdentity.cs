namespace Ostra;

/// <summary>
/// By this the object storage knows the player again, and lets nobody else replace what is theirs. The player's data takes it along
/// to another device; the device keeps it when that data is damaged and an older copy takes its place.
/// </summary>
static class StorageIdentity
{
    public static string Id =>
        Player.PlayerStorageIdentity?.IdentityId is { Length: > 0 } id ? id : Settings.GetText(SettingKeys.StorageIdentity);

    public static void Keep(string id)
    {
        Settings.Set(SettingKeys.StorageIdentity, id);
        // After a start that has failed there may be no data, and still something to tell support.
        if (AccountAPI.Get() is not null) Store.Save(new PlayerStorageIdentityRecord { Id = 1, IdentityId = id });
    }
}
