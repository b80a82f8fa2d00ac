namespace Shared.Utility;

/// <summary>
/// Marks actions that are meant to be published with <see cref="EventBus.PublishAsync"/>. The bus itself treats all alike.
/// </summary>
public interface IAsyncAction;
