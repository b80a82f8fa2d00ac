using System.Collections;

namespace Ostra.Data;

/// <summary>The mapper of a master table. Through it, downloaded rows are created and filled without knowing their type.</summary>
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
