namespace Ostra.InGame;

/// <summary>A raid's stage is cleared; comes before anything of the clear is recorded.</summary>
public sealed record RaidStageClearMessage;

/// <summary>Brings the raid's result.</summary>
public sealed record RaidStageClearResultAction : IAsyncAction;
