/*
 * Chooses the popup's texts from the phase that failed and the exception behind it. Data of a
 * later version are checked first, whatever the phase; then validating and taking over share one
 * text with a subtitle by error code, and a failed upload gets the network text whatever its
 * cause.
 */
namespace Ostra;

public enum MigrationPhase
{
    PutMigrationData,
    ValidateMigrationData,
    DoDataMigration,
}

public sealed record MigrationErrorContext(MigrationPhase Phase, Exception? Exception);

/// <summary>What the popup of a failed move shows.</summary>
public sealed record MigrationErrorContent(string Title, string SubTitle, string Description, int ErrorCode)
{
    public static MigrationErrorContent Of(MigrationErrorContext context)
    {
        // Without an exception, or with one of another type, the code is Mismatch (90001).
        var code = (context.Exception as DataMigrationException)?.ErrorCode ?? DataMigrationException.Mismatch;
        if (context.Exception is ColumnMismatchException { IsOfLaterVersion: true })
            return new(LocalizedText.Get("later-data-popup-title"), "", LocalizedText.Get("later-data-popup-content"), code);
        if (context.Phase is MigrationPhase.ValidateMigrationData or MigrationPhase.DoDataMigration)
            return new(Text("title-data-migration-failed"), SubTitleOf(code), Text("description-invalid-user-id-password"), code);
        return new(Text("title-network-error"), "", Text("description-network-error"), code);
    }

    /// <summary>
    /// Codes without a case, such as Mismatch (90001) or NotFound (25031), leave the subtitle
    /// empty, so the player sees only the general description.
    /// </summary>
    static string SubTitleOf(int code) => code switch
    {
        DataMigrationException.WrongUser => Text("sub-title-invalid-user-id-password"),
        DataMigrationException.Validation or DataMigrationException.AlreadyUsed => Text("sub-title-used-migration-data"),
        DataMigrationException.SameDevice => Text("sub-title-same-app"),
        DataMigrationException.OtherPlatform => Text("sub-title-other-platform"),
        DataMigrationException.Expired => Text("sub-title-data-expired"),
        _ => "",
    };

    static string Text(string key) => LocalizedText.Get("data-migration-const-" + key);
}
