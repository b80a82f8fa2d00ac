/*
 * Names SQLite's numeric results: members without a number count up from OK = 0, which makes Full
 * 13, so their order must stay.
 */
namespace Ostra.Data;

/// <summary>SQLite's primary result codes.</summary>
public enum SqliteResult
{
    OK, Error, Internal, Perm, Abort, Busy, Locked, NoMem, ReadOnly, Interrupt, IOError, Corrupt, NotFound, Full, CannotOpen,
    LockErr, Empty,
    SchemaChngd, TooBig, Constraint, Mismatch, Misuse, NotImplementedLFS, AccessDenied, Format, Range, NonDBFile, Notice, Warning,
    Row = 100, Done,
}
