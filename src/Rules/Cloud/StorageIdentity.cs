namespace Ostra;

/// <summary>
/// The id by which the object storage recognises the player, so that nobody else can replace their files. It is kept twice: in the
/// player's data, to move to another device with it, and on the device, for when that data is damaged and replaced by an older copy.
/// </summary>
static class StorageIdentity
{
    public static string Id =>
        Player.PlayerStorageIdentity?.IdentityId is { Length: > 0 } id ? id : Settings.GetText(SettingKeys.StorageIdentity);

    public static void Keep(string id)
    {
        Settings.Set(SettingKeys.StorageIdentity, id);
        // After a failed start there may be no player data, but still something to upload for support.
        if (AccountAPI.Get() is not null) Store.Save(new PlayerStorageIdentityRecord { Id = 1, IdentityId = id });
    }
}
