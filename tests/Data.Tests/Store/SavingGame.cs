using System.Runtime.CompilerServices;

namespace Ostra.Data.Store;

/// <summary>This program again, as a game that saves and saves until somebody kills it.</summary>
static class SavingGame
{
    public const string Switch = "FERNQUILL_TEST_SAVES";
    public const int Rows = 3000;

    [ModuleInitializer]
    internal static void Run()
    {
        if (Environment.GetEnvironmentVariable(Switch) is null) return;
        var store = RecordStore.Instance;
        store.Setup(new GameDatabaseContext());
        var rows = Enumerable.Range(1, Rows).Select(id => new PlayerItemInventoryRecord { Id = id }).ToArray();
        for (var amount = 1; ; amount++)
        {
            foreach (var row in rows) row.Amount = amount;
            store.SaveList(rows);
            Console.WriteLine(amount);
            Console.Out.Flush();
        }
    }
}
