using System.Diagnostics;
using Packer;

var clock = Stopwatch.StartNew();
foreach (var pack in PackedContent.Ensure()) Console.WriteLine($"{pack}  {new FileInfo(pack).Length / 1e6:F1} MB");
DeliveredContent.Ensure();
Console.WriteLine($"{clock.Elapsed.TotalSeconds:F2} s");
return 0;
