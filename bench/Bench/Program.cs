using Bench;

// dotnet run -c Release --project bench/Bench [PART OF A NAME]      runs every class that is an ICase
if (args is [TitleMemory.Argument])
{
    TitleMemory.Tell();
    return 0;
}
var cases = typeof(ICase).Assembly.GetTypes()
    .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(ICase)))
    .Select(type => (ICase)Activator.CreateInstance(type)!)
    .OrderBy(one => one.Name, StringComparer.Ordinal)
    .ToList();
var wanted = cases.FindAll(one => one.Name.Contains(args.FirstOrDefault() ?? "", StringComparison.OrdinalIgnoreCase));
if (wanted.Count == 0)
{
    Console.Error.WriteLine("There are: " + string.Join("; ", cases.Select(one => one.Name)));
    return 2;
}

// Each case has a new player. Their folders are deleted at the end.
var folder = Directory.CreateTempSubdirectory("fernquill-bench-");
Environment.SetEnvironmentVariable(OperatingSystem.IsWindows() ? "TMP" : "TMPDIR", folder.FullName);
AppDomain.CurrentDomain.ProcessExit += (_, _) => folder.Delete(recursive: true);

var isWithinBudget = true;
foreach (var one in wanted)
{
    // An earlier case may have left the synchronisation context of its frame loop, which doesn't run any more.
    SynchronizationContext.SetSynchronizationContext(null);
    var time = await one.MeasureAsync();
    isWithinBudget &= time <= one.Budget;
    Console.WriteLine($"{(time <= one.Budget ? "ok  " : "SLOW")} {time,10:0.000} {one.Unit,-5} of {one.Budget,8:0.###}  {one.Name}");
}
return isWithinBudget ? 0 : 1;
