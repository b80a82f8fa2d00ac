namespace Ostra.Stores;

public enum AnnounceTab { News = 0, Bugs = 1 }

public sealed record OpenAnnounceListAction;
public sealed record SelectAnnounceAction(AnnounceDTO Announce);
public sealed record ReadAnnounceAction(int AnnounceId);
public sealed record ChangeAnnounceTabAction(AnnounceTab Tab);
public sealed record CloseAnnounceListAction;
public sealed record LoadAppealAnnouncesAction;
public sealed record ShowAnnounceAction(int AnnounceId);
