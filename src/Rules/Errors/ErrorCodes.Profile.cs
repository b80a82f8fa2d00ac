namespace Ostra;

partial class ErrorCodes
{
    const int UnknownProfileError = 25002;

    /// <summary>
    /// Returns the code for an error message, such as "1302_". If the exception has a text
    /// or an id for support, it follows two underscores: "1302__text".
    /// </summary>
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
