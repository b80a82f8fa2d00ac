using Shared.UI;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Ostra.Tests;

/// <summary>Checks the templates of the real content against the classes that they name.</summary>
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

    [Fact]
    public void Texts_are_large_enough_and_contrast_with_their_background() =>
        Assert.Empty(Template.AllPaths.SelectMany(path => Assets.Load<Template>(path)!.FindIllegible().Select(fault => $"{path}: {fault}")));

    [Fact]
    public void The_template_of_every_popup_is_found_by_its_class_or_by_a_path_in_PopupPaths()
    {
        var named = typeof(PopupPaths).GetFields().Select(path => (string)path.GetRawConstantValue()!).ToHashSet();
        var popups = ComponentRegistry.All.Where(typeof(IPopupOperate).IsAssignableFrom).ToArray();
        var faults = new List<string>();
        foreach (var popup in popups.Where(popup => !popups.Any(other => other.BaseType == popup)))
        {
            var templates = TemplateIndex.PathsOf(popup);
            if (templates.Count > 0 && templates.All(named.Contains)) continue;
            try
            {
                PopupStage.PathOf(popup);
            }
            catch (InvalidOperationException fault)
            {
                faults.Add(fault.Message);
            }
        }
        Assert.Empty(faults);
    }
}
