using System.Diagnostics;
using System.Globalization;
using Packer;
using Packer.Art;

// Usage: Packer                             packs the content and reports errors
//        Packer draw IN.svg OUT.png [WIDTH]     renders an image as the game does
if (args is ["draw", var from, var to, .. var rest])
{
    SvgPicture.SavePng(from, to, rest is [var width] ? int.Parse(width, CultureInfo.InvariantCulture) : null);
    return 0;
}

var clock = Stopwatch.StartNew();
foreach (var pack in PackedContent.Ensure()) Console.WriteLine($"{pack}  {new FileInfo(pack).Length / 1e6:F1} MB");
DeliveredContent.Ensure();
Console.WriteLine($"{clock.Elapsed.TotalSeconds:F2} s");
return 0;
