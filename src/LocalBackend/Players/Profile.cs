namespace LocalBackend;

/// <summary>What the game reports about a player. Other players see most of it.</summary>
public sealed record Profile(
    string Nickname,
    string Thumbnail,
    int Level,
    int Title,
    int DeckPower,
    int HighestDeckPower,
    int RoomPower = 0,
    int MaxTotalPower = 0,
    bool IsRoomEdited = false)
{
    public static readonly Profile Newcomer = new("", "", 1, 0, 0, 0);
}
