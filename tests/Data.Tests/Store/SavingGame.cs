using System.Runtime.CompilerServices;

namespace Ostra.Data.Store;

/// <summary>Runs when the test starts its own program again: a game that keeps saving until it is killed.</summary>
static class SavingGame
{
    /// <summary>The environment variable with the folder to save in.</summary>
    public const string Folder = "FERNQUILL_TEST_SAVES";
    public const int Rows = 3000;

    [ModuleInitializer]
    internal static void Run()
    {
        if (Environment.GetEnvironmentVariable(Folder) is not { } folder) return;
        Files.DataFolder = folder;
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
