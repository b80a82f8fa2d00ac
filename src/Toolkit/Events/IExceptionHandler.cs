namespace Shared.Utility;

/// <summary>Is notified of every exception that leaves the event bus.</summary>
public interface IExceptionHandler
{
    void Handle(Exception exception);
}
