namespace Ostra.Data;

public static partial class MasterDataRegistrar
{
    /// <summary>Hands the table's downloaded rows to the container, division by division; 0 for a table without any.</summary>
    static void Fill<T>(TableRegistry container, IMasterJsonReader reader, int first, int last) where T : class, IMasterEntity
    {
        for (var division = first; division <= last; division++) container.Dispatch(reader.ReadList<T>(division), division);
    }
}
