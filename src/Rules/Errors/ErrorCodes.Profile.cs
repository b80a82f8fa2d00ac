namespace Ostra;

partial class ErrorCodes
{
    const int UnknownProfileError = 25002;

    /// <summary>Returns the code and an underscore. If the failure has a text or id for support, a second underscore and this text follow.</summary>
    public static string ProfileErrorCode(Exception? failure) => failure switch
    {
        Code27301Exception { UsesPlayerId: true } => "27301__" + AccountAPI.GetDisplayableUserId(),
        Code27301Exception named => "27301__" + named.Text,
        Code27302TextException named => "27302__" + named.Text,
        Code27302OtherTextException named => "27302__" + named.Text,
        Code27302Exception => "27302_",
        Code1301TextException named => "1301__" + named.Text,
        Code1302TextException named => "1302__" + named.Text,
        Code1302Exception => "1302_",
        _ => $"{UnknownProfileError}_",
    };
}
