namespace Ostra;

partial class ErrorCodes
{
    const int UnknownProfileError = 25002;

    /// <summary>Returns the code with an underscore, followed by another one and the failure's text if it has one.</summary>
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
