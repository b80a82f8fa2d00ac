namespace Shared.Utility;

/// <summary>Replaces an exception with the one that is to be reported.</summary>
public interface IExceptionConverter
{
    Exception Convert(Exception exception);
}
