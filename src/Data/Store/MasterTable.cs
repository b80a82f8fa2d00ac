using System.Collections;

namespace Ostra.Data;

/// <summary>The mapper of a master table. The rows of a download are made and filled without their type being known.</summary>
public abstract class MasterTable(TableDeclaration table, string columns, Type rowType) : TableMapper(table, columns, rowType)
{
    internal abstract IList NewList();
    public abstract IMasterEntity NewEntity();
}

public abstract class MasterTable<T>(TableDeclaration table, string columns) : MasterTable(table, columns, typeof(T))
    where T : class, IMasterEntity
{
    internal sealed override IList NewList() => new List<T>();
}
