using System.Reflection;

namespace Ostra.Desktop;

/// <summary>Fills an empty list with three rows, which show the sample content of their template.</summary>
sealed class SampleRows(Template row, float size) : IListSource
{
    const BindingFlags InstanceMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    public int Count => 3;
    public float SizeOf(int index) => size;
    public Cell CellFor(RecyclingList list, int index, int cellIndex) => list.RentCell(row);

    public static void Fill(IListSource source)
    {
        if (ValueOf<Template>(source, "_cellViewPrefab") is not { } row
            || ValueOf<RecyclingList>(source, "_scroller") is not { Source: null } list) return;
        var sample = row.Create(list.Node);
        list.Source = new SampleRows(row, sample.Box!.Size.Y);
        sample.Destroy();
        list.Reload();
    }

    static T? ValueOf<T>(object owner, string field) where T : class
    {
        for (var type = owner.GetType(); type is not null; type = type.BaseType)
            if (type.GetField(field, InstanceMembers) is { } found) return found.GetValue(owner) as T;
        return null;
    }
}
