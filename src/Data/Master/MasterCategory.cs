namespace Ostra.Data;

/// <summary>One download of master data.</summary>
/// <param name="Key">The name of its archive.</param>
/// <param name="Fill">Hands the tables over to the container.</param>
public sealed record MasterCategory(string Key, Func<DataContainers, TableRegistry> Container,
    Action<TableRegistry, IMasterJsonReader> Fill);
