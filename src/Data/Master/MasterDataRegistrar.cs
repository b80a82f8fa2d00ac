namespace Ostra.Data;

public static partial class MasterDataRegistrar
{
    /// <summary>Passes a table's downloaded rows to the container, division by division. An undivided table has the number 0.</summary>
    static void Fill<T>(TableRegistry container, IMasterJsonReader reader, int first, int last) where T : class, IMasterEntity
    {
        for (var division = first; division <= last; division++) container.Dispatch(reader.ReadList<T>(division), division);
    }
}
