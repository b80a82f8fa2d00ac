[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Ostra.Tests;

/// <summary>The content as it is: every template is read against the classes that it names.</summary>
public sealed class TemplateTests : ContentTest
{
    [Fact]
    public void Every_template_fits_its_classes_and_can_be_created()
    {
        var paths = Template.AllPaths;
        Assert.NotEmpty(paths);
        var faults = new List<string>();
        foreach (var path in paths)
        {
            var template = Assets.Load<Template>(path)!;
            faults.AddRange(template.Faults);
            if (path.StartsWith("Prefab/", StringComparison.Ordinal)) template.CreateModel();
        }
        Assert.Empty(faults.Distinct());
        Assert.DoesNotContain(Log.Recent(), line => line.Kind == LogKind.Error);
    }
}
