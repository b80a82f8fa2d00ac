namespace Shared.Utility;

/// <summary>Is told of every failure that leaves the event bus.</summary>
public interface IExceptionHandler
{
    void Handle(Exception exception);
}
