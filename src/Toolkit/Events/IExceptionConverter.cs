namespace Shared.Utility;

/// <summary>Turns a failure into the one to report in its place.</summary>
public interface IExceptionConverter
{
    Exception Convert(Exception exception);
}
