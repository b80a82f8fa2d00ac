using System.Runtime.CompilerServices;

namespace Ostra.Data.Store;

/// <summary>This program again, as a game that saves and saves until somebody kills it.</summary>
static class SavingGame
{
    /// <summary>Tells where it saves.</summary>
    public const string Folder = "FERNQUILL_TEST_SAVES";
    public const int Rows = 3000;

    [ModuleInitializer]
    internal static void Run()
    {
        if (Environment.GetEnvironmentVariable(Folder) is not { } folder) return;
        Files.Data = folder;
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
