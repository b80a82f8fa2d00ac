using Ostra.Taps;

// A player who taps at random, as fast as the machine can. Tells what goes wrong, and the last taps before it;
// out/taps/SEED.txt has the whole log.
//   Taps SECONDS SEED...
// The seed decides what player it is, the language and how good the line to the backend is. Ends with 1 if anything was found.
if (args is not [var seconds, _, ..])
{
    Console.Error.WriteLine("Taps SECONDS SEED...");
    return 2;
}
Log.ToConsole = false;
var watch = new Watch();
foreach (var seed in args.Skip(1).Select(int.Parse))
{
    var folder = Directory.CreateTempSubdirectory("fernquill-taps-").FullName;
    var player = new RandomPlayer(new Random(seed));
    Log.OpenFile($"out/taps/{seed}.txt");
    try
    {
        // Everybody ends the game once and comes back.
        for (var life = 0; life < 2; life++)
        {
            if (life > 0) Thread.Sleep(3000);   // what the first one still asks the backend must not come back to the second
            using var game = new HeadlessGame(folder, player.Clock);
            watch.Play(player, $"seed {seed}", TimeSpan.FromSeconds(int.Parse(seconds) / 2d));
        }
    }
    finally
    {
        Directory.Delete(folder, recursive: true);
    }
}
Console.WriteLine($"{watch.Taps} taps, {watch.Faults} faults");
return watch.Faults > 0 ? 1 : 0;
