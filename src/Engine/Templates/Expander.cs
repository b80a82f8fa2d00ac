using System.Globalization;

namespace Engine;

/// <summary>
/// Resolves the shared templates that a template uses, their parameters, changes to their nodes and repetitions, into one tree of plain elements.
/// </summary>
sealed class Expander(Faults faults)
{
    const int MaxDepth = 32;

    /// <summary>Returns a copy of the file's tree in which everything is resolved.</summary>
    public Element? Expand(TemplateFile file, IReadOnlyDictionary<string, string> parameters)
    {
        foreach (var fault in file.Faults) faults.Add(fault);
        if (file.Root is null) return null;
        var given = parameters.ToDictionary(p => p.Key, p => new AttributeValue(p.Value, file.Root.File, file.Root.Line));
        return Expand(FillParameters(file.Root, given, null), 0);
    }

    Element Expand(Element element, int depth)
    {
        for (var used = 0; element.Take("use") is { } use; used++)
        {
            if (used + depth > MaxDepth)
            {
                faults.Add(use, $"\"{use.Text}\" uses itself");
                break;
            }
            if (TemplateFileCache.Find(PathOf(use.Text)) is not { Root: { } root } file)
            {
                faults.Add(use, $"no template \"{use.Text}\"");
                continue;
            }
            foreach (var fault in file.Faults) faults.Add(fault);
            element = Merge(file, root, element);
        }

        var children = element.Children.ToArray();
        element.Children.Clear();
        var changes = new List<Element>();
        foreach (var child in children)
        {
            if (child.Name == "Set") changes.Add(child);
            else if (!child.IsNode) element.Children.Add(child);
            else foreach (var one in Repeat(child)) element.Children.Add(Expand(one, depth + 1));
        }
        foreach (var change in changes) ApplyChange(element, change, depth);
        return element;
    }

    /// <summary>Returns the path of a template that another one uses: "popup" means "shared/popup", a name with a slash is a path already.</summary>
    public static string PathOf(string use) => use.Contains('/') ? use : "shared/" + use;

    /// <summary>Returns the root of a shared template, merged with the element that uses it. The attributes of that element take precedence.</summary>
    static Element Merge(TemplateFile file, Element root, Element user)
    {
        var given = user.Values.Where(v => file.Parameters.Contains(v.Key)).ToDictionary();
        var merged = FillParameters(root, given, user);
        foreach (var kind in user.ComponentNames)
            if (!merged.ComponentNames.Exists(k => k.Text == kind.Text)) merged.ComponentNames.Add(kind);
        foreach (var (name, value) in user.Values)
            if (!given.ContainsKey(name)) merged.Set(name, value);
        merged.LabelSource = user.LabelSource;
        merged.File = user.File;
        merged.Line = user.Line;
        var slot = merged.FindBelow("slot") ?? merged;
        foreach (var child in user.Children)
        {
            if (child.Name == "Clip") merged.Children.RemoveAll(c => c.Name == "Clip" && c["name"]?.Text == child["name"]?.Text);
            (child.IsNode ? slot : merged).Children.Add(child);
        }
        return merged;
    }

    /// <summary>
    /// Returns a copy with all parameters replaced. If one has neither a value nor a default, its attribute is
    /// left out. A text without the attribute "value" is looked up by name: see <see cref="Element.LabelSource"/>.
    /// </summary>
    static Element FillParameters(Element element, IReadOnlyDictionary<string, AttributeValue> given, Element? user, Element? root = null)
    {
        var copy = new Element(element.Name, element.File, element.Line);
        root ??= copy;
        foreach (var (name, value) in element.Values)
        {
            var missing = false;
            var place = value;
            var text = TemplateFile.Parameter.Replace(value.Text, match =>
            {
                if (given.TryGetValue(match.Groups["name"].Value, out var filled))
                {
                    // An error in a parameter's value is reported at the place where the value was given.
                    place = filled;
                    return filled.Text;
                }
                if (match.Groups["default"] is { Success: true } standard) return standard.Value;
                missing = true;
                return "";
            });
            if (!missing) copy.Set(name, place with { Text = text });
            else if (name == "value" && user is not null) copy.LabelSource = root;
        }
        if (copy.IsNode)
        {
            if (copy.Name is not ("Node" or "Scene")) copy.ComponentNames.Add(new(copy.Name, copy.File, copy.Line));
            if (copy.Take("add") is { } add)
                foreach (var kind in add.Words) copy.ComponentNames.Add(add with { Text = kind });
        }
        foreach (var child in element.Children) copy.Children.Add(FillParameters(child, given, user, root));
        return copy;
    }

    IEnumerable<Element> Repeat(Element element)
    {
        if (element.Take("repeat") is not { } repeat) return [element];
        if (!int.TryParse(repeat.Text, CultureInfo.InvariantCulture, out var count) || count < 1)
        {
            faults.Add(repeat, $"\"{repeat.Text}\" is no number of repetitions");
            return [element];
        }
        return Enumerable.Range(0, count).Select(_ => element.Copy());
    }

    void ApplyChange(Element element, Element change, int depth)
    {
        if (change.Take("of") is not { } of)
        {
            faults.Add(change, "Set needs \"of\", the name of a node");
            return;
        }
        var target = element.FindBelow(of.Text);
        if (target is null)
        {
            faults.Add(of, $"no node \"{of.Text}\"");
            return;
        }
        foreach (var (name, value) in change.Values) target.Set(name, value);
        foreach (var kind in change.ComponentNames) target.ComponentNames.Add(kind);
        foreach (var child in change.Children)
            target.Children.Add(child.IsNode ? Expand(child, depth + 1) : child);
    }
}
