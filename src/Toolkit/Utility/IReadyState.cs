namespace Shared.Utility;

/// <summary>Something that others wait for until it is set up.</summary>
public interface IReadyState
{
    ReadOnlyReactiveProperty<bool> IsReady { get; }
}
