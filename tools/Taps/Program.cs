using Ostra.Taps;

// Lets simulated players tap at random, as fast as the machine can. Prints each fault with the last taps before it;
// out/taps/SEED.txt has the whole log.
//   Taps SECONDS SEED[@DATE]...          7@2027-2-15 is player 7 on that evening, as the calendar of events has it
// The seed decides what the player owns, the language, how good the connection is, and how long the player stays away in between.
// Ends with 1 if anything was found.
if (args is not [var seconds, _, ..])
{
    Console.Error.WriteLine("Taps SECONDS SEED[@DATE]...");
    return 2;
}
Log.ToConsole = false;
var watch = new Watch();
foreach (var who in args.Skip(1))
{
    var (seed, date) = who.Split('@') is [var number, var day] ? (int.Parse(number), day) : (int.Parse(who), null);
    var folder = Directory.CreateTempSubdirectory("fernquill-taps-").FullName;
    var player = new RandomPlayer(new Random(seed));
    if (date is not null) player.Clock.Set($"{date} 15:00:00");
    Log.OpenFile($"out/taps/{who}.txt");
    try
    {
        // Each player ends the game once and comes back.
        for (var life = 0; life < 2; life++)
        {
            if (life > 0)
            {
                Thread.Sleep(3000);   // late answers to the first game must not reach the second
                player.StayAway();
            }
            using var game = new HeadlessGame(folder, player.Clock);
            watch.Play(player, $"seed {who}", TimeSpan.FromSeconds(int.Parse(seconds) / 2d));
        }
    }
    finally
    {
        Directory.Delete(folder, recursive: true);
    }
}
Console.WriteLine($"{watch.Taps} taps, {watch.Faults} faults");
return watch.Faults > 0 ? 1 : 0;
