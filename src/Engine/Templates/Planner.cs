namespace Engine;

/// <summary>
/// Turns the elements of a template into plans for its nodes: finds components, members and the nodes that fields ask for,
/// and collects everything that does not fit.
/// </summary>
sealed class Planner
{
    readonly Template _template;
    readonly Faults _faults;
    readonly List<NodePlan> _nodes = [];
    readonly List<(NodePlan Node, ComponentPlan Component, Member Member, AttributeValue Names)> _references = [];

    Planner(Template template, Faults faults)
    {
        _template = template;
        _faults = faults;
    }

    /// <summary>All nodes, parents before children.</summary>
    public static NodePlan[] Plan(Template template, Element root, Faults faults)
    {
        var planner = new Planner(template, faults);
        if (root.Name == "Scene")
            foreach (var child in root.Children) planner.Add(child, null, false);
        else planner.Add(root, null, true);
        foreach (var node in planner._nodes) planner.ReadClips(node);
        foreach (var reference in planner._references) planner.ResolveReference(reference);
        foreach (var node in planner._nodes) planner.FillFields(node);
        foreach (var node in planner._nodes) planner.FillFromOwnNode(node);
        foreach (var node in planner._nodes) planner.FindLabel(node);
        return [.. planner._nodes];
    }

    NodePlan? Add(Element element, NodePlan? parent, bool inCanvas)
    {
        if (!element.IsNode)
        {
            _faults.Add(element, $"\"{element.Name}\" does not belong here");
            return null;
        }
        if (element.Take("in") is { } place) inCanvas = place.Text != "world";
        var plan = new NodePlan(_template, element, parent) { Number = _nodes.Count, InCanvas = inCanvas };
        _nodes.Add(plan);
        parent?.Children.Add(plan);
        plan.Name = element["name"]?.Text ?? DefaultName(element, parent);
        AddComponents(plan, element);
        var isCanvas = plan.Find(typeof(Canvas)) is not null;
        ReadNode(plan, element);
        if (isCanvas) ReadCanvas(plan, element);
        else if (inCanvas) ReadBox(plan, element);
        else plan.Position = ReadPosition(element);
        ReadMembers(plan, element);

        foreach (var child in element.Children)
        {
            if (child.Name == "Clip" || IsTemplateFor(plan, child)) continue;
            if (Add(child, plan, inCanvas || isCanvas) is { } made) plan.Count += made.Count;
        }
        return plan;
    }

    /// <summary>
    /// Whether the element fills a field of type <see cref="Template"/>. Such an element isn't created with the others; code creates it as often as it needs.
    /// </summary>
    bool IsTemplateFor(NodePlan parent, Element element)
    {
        if (element["field"] is not { Text.Length: > 0 } field) return false;
        foreach (var component in parent.Components)
        {
            if (component.Type.Find(field.Text) is not { } member || member.Type != typeof(Template)) continue;
            element.Take("field");
            component.Values.Add((member, new Template(_template, element, _faults), field));
            return true;
        }
        return false;
    }

    /// <summary>Returns the name of a node whose element gives it none. The root of a template is named like its file.</summary>
    string DefaultName(Element element, NodePlan? parent)
    {
        if (parent is not null || element.Name == "Camera") return element.Names.FirstOrDefault("Node");
        if (_template.IsScene && element.Names.FirstOrDefault() is { } name) return name;
        return _template.Path[(_template.Path.LastIndexOf('/') + 1)..];
    }

    void AddComponents(NodePlan plan, Element element)
    {
        foreach (var kind in element.ComponentNames)
        {
            if (ComponentRegistry.Find(kind.Text, out var fault) is { } type) AddComponent(plan, type, kind);
            else _faults.Add(kind, fault);
        }
        var playsClips = element.Children.Exists(c => c.Name == "Clip") || element["clips"] is not null || element["play"] is not null;
        if (playsClips) AddComponent(plan, ComponentType.Of(typeof(ClipPlayer)), new("", element.File, element.Line));
    }

    ComponentPlan AddComponent(NodePlan plan, ComponentType type, AttributeValue source)
    {
        if (plan.Components.Find(c => type.Type.IsAssignableFrom(c.Type.Type)) is { } same) return same;
        // A more specific component, such as a special button, replaces the plain one of the shared template.
        var generalIndex = plan.Components.FindIndex(c => c.Type.Type.IsAssignableFrom(type.Type));
        var component = new ComponentPlan(type, source);
        if (generalIndex >= 0) plan.Components[generalIndex] = component;
        else plan.Components.Add(component);
        foreach (var need in type.Needs) AddComponent(plan, ComponentType.Of(need), source);
        return component;
    }

    void AddValue(NodePlan plan, Type component, string member, object value, Element element)
    {
        var source = new AttributeValue("", element.File, element.Line);
        var type = ComponentType.Of(component);
        AddComponent(plan, type, source).Values.Add((type.Find(member)!, value, source));
    }

    void ReadNode(NodePlan plan, Element element)
    {
        if (Read<bool>(element, "active") is { } active) plan.Active = active;
        if (Read<Angles>(element, "rot") is { } rot) plan.Angles = rot.Degrees;
        if (Read<Scaling>(element, "scale") is { } scale) plan.Scale = scale.Factor;
        if (element.Take("layer") is { } layer) plan.Layer = Layers.Number(layer.Text);
        if (Read<float>(element, "alpha") is { } alpha) AddValue(plan, typeof(CanvasGroup), nameof(CanvasGroup.Alpha), alpha, element);
        if (element.Take("play") is { } play) AddValue(plan, typeof(ClipPlayer), nameof(ClipPlayer.Default), play.Text, element);
    }

    T? Read<T>(Element element, string name) where T : struct => ValueParser.Read<T>(element.Take(name), _faults);

    Vector3 ReadPosition(Element element) =>
        new(Read<float>(element, "x") ?? 0, Read<float>(element, "y") ?? 0, Read<float>(element, "z") ?? 0);

    /// <summary>Reads the rectangle of a node in a canvas.</summary>
    void ReadBox(NodePlan plan, Element element)
    {
        var isContent = element.ComponentNames.Count > 0 && plan.Components.Count > 0
            && typeof(IContentSize).IsAssignableFrom(plan.Components[0].Type.Type);
        var inLayout = plan.Parent?.Find(typeof(Layout)) is not null;
        plan.Box = BoxPlan.Read(element, isContent, inLayout, _faults);
        plan.Position = new(0, 0, Read<float>(element, "z") ?? 0);
        if (plan.Box.IsIgnoredByLayout) AddValue(plan, typeof(LayoutOptions), nameof(LayoutOptions.Ignored), true, element);
    }

    /// <summary>
    /// Reads the position and size of a canvas. With a camera it is as large as the view. Without one it
    /// is in the world, where it has a size of its own, and a hundred of its units are one world unit.
    /// </summary>
    void ReadCanvas(NodePlan plan, Element element)
    {
        plan.Position = ReadPosition(element);
        if (element["camera"] is not null) return;
        plan.Scale *= .01f;
        plan.Box = BoxPlan.Read(element, false, false, _faults);
    }

    void ReadMembers(NodePlan plan, Element element)
    {
        // Apply the style first, so that single values override it.
        foreach (var (name, value) in element.Values.OrderBy(v => v.Key != "style"))
        {
            if (name is "name" or "field" or "clips" or "label") continue;
            var found = false;
            var read = false;
            var wrong = "";
            foreach (var component in plan.Components)
            {
                if (component.Type.Find(name) is not { } member) continue;
                found = true;
                if (member.Reference is not null)
                {
                    _references.Add((plan, component, member, value));
                    read = true;
                }
                else if (ValueParser.Read(member.Type, value.Text, out var fault) is { } result)
                {
                    component.Values.Add((member, result, value));
                    read = true;
                }
                else wrong = fault!;
            }
            if (!found) _faults.Add(value, $"{DescriptionOf(plan)} has no \"{name}\"");
            else if (!read) _faults.Add(value, $"{name}: {wrong}");
        }
    }

    void ReadClips(NodePlan plan)
    {
        var reader = new ClipReader(_faults, FindAll);
        foreach (var element in plan.Source.Children.Where(c => c.Name == "Clip")) AddClip(plan, reader.Read(plan, element), true);
        if (plan.Source["clips"] is { } shared) ReadSharedClips(plan, reader, shared);
        foreach (var clip in plan.Clips)
            if (clip.Next is { } next && !plan.Clips.Exists(c => c.Name == next)) _faults.Add(plan.Source, $"no state \"{next}\", to which {clip.Name} leads");
    }

    /// <summary>Adds the clips of other templates. If several have a clip of the same name, the first one counts.</summary>
    void ReadSharedClips(NodePlan plan, ClipReader reader, AttributeValue shared)
    {
        foreach (var name in shared.Words)
        {
            var file = TemplateFileCache.Find(Expander.PathOf(name));
            var root = file is null ? null : new Expander(_faults).Expand(file, new Dictionary<string, string>());
            if (root is null)
            {
                _faults.Add(shared, $"no template \"{name}\"");
                continue;
            }
            foreach (var element in root.Children.Where(c => c.Name == "Clip")) AddClip(plan, reader.Read(plan, element), false);
        }
    }

    static void AddClip(NodePlan plan, Clip clip, bool wins)
    {
        var same = plan.Clips.FindIndex(c => c.Name == clip.Name);
        if (same < 0) plan.Clips.Add(clip);
        else if (wins) plan.Clips[same] = clip;
    }

    /// <summary>Returns the nodes that an attribute names. "*" stands for all nodes below.</summary>
    IEnumerable<NodePlan> FindAll(NodePlan from, AttributeValue names)
    {
        if (names.Text == "*") return Below(from).Skip(1);
        var found = new List<NodePlan>();
        foreach (var name in names.Words)
        {
            if (FindNearest(from, name) is { } node) found.Add(node);
            else _faults.Add(names, $"no node \"{name}\"");
        }
        return found;
    }

    /// <summary>Finds a node by its name, first below this node, then below its parent and so on, so that a shared template finds its own parts.</summary>
    NodePlan? FindNearest(NodePlan from, string name, TemplateReference? reference = null)
    {
        for (var above = from; above is not null; above = above.Parent)
            if (Below(above).FirstOrDefault(node => node != from && IsMeant(node)) is { } found) return found;
        return _nodes.Find(IsMeant);

        bool IsMeant(NodePlan node) => node.Source.Names.Contains(name) && (reference is null || Fits(reference, node));
    }

    /// <summary>Returns a node and everything below it. Only works when the whole tree has been read, as its counts aren't known before.</summary>
    IEnumerable<NodePlan> Below(NodePlan node) => _nodes.Skip(node.Number).Take(node.Count);

    static bool Fits(TemplateReference reference, NodePlan node) =>
        !reference.NeedsComponent || node.Components.Exists(component => reference.Accepts(component.Type));

    void ResolveReference((NodePlan Node, ComponentPlan Component, Member Member, AttributeValue Names) unresolved)
    {
        var (node, component, member, names) = unresolved;
        var reference = member.Reference!;
        if (reference.ListType is not null && names.Text == "*")
        {
            foreach (var below in Below(node).Skip(1))
                if (Fits(reference, below)) Bind(component, member, below);
            return;
        }
        foreach (var name in names.Words)
        {
            if (FindNearest(node, name, reference) is { } found) Bind(component, member, found);
            else _faults.Add(names, FindNearest(node, name) is null ? $"no node \"{name}\"" : $"\"{name}\" has no {reference.Type.Name}");
        }
    }

    void FillFields(NodePlan node)
    {
        if (node.Source["field"] is not { } fields) return;
        foreach (var name in fields.Words)
        {
            if (FieldAbove(node, name) is not var (component, member))
            {
                _faults.Add(fields, $"no component above has a field \"{name}\" for a node");
                continue;
            }
            var reference = member.Reference!;
            if (!Fits(reference, node) && reference.Type == typeof(CanvasGroup)) AddComponent(node, ComponentType.Of(typeof(CanvasGroup)), fields);
            if (!Fits(reference, node))
                _faults.Add(fields, $"{component.Type}.{name} wants a {reference.Type.Name}, which {DescriptionOf(node)} doesn't have");
            else if (reference.ListType is null && component.IsSet(member)) _faults.Add(fields, $"{component.Type}.{name} is filled twice");
            else Bind(component, member, node);
        }
    }

    static (ComponentPlan Component, Member Member)? FieldAbove(NodePlan node, string name)
    {
        for (var above = node.Parent; above is not null; above = above.Parent)
            foreach (var component in above.Components)
                if (component.Type.Find(name) is { Reference: not null } member) return (component, member);
        return null;
    }

    /// <summary>
    /// Fills empty fields of a component with other components of the same node. If several
    /// empty fields have the same type, one is filled only if it is the only required one.
    /// </summary>
    void FillFromOwnNode(NodePlan node)
    {
        for (var i = 0; i < node.Components.Count; i++)
        {
            var component = node.Components[i];
            var open = component.Type.OpenFields.Where(f => !component.IsSet(f.Member)).ToList();
            var single = open.Where(f => f.Member.Reference is { ListType: null, IsComponent: true });
            foreach (var ofOneType in single.GroupBy(f => f.Member.Reference!.Type).ToArray())
            {
                var requiredFields = ofOneType.Where(f => f.IsRequired).ToArray();
                var candidates = requiredFields.Length > 0 ? requiredFields : [.. ofOneType];
                if (candidates is not [var (member, isRequired)]) continue;
                if (isRequired && ofOneType.Key == typeof(CanvasGroup)) AddComponent(node, ComponentType.Of(typeof(CanvasGroup)), component.Source);
                if (!node.Components.Exists(c => c != component && member.Reference!.Accepts(c.Type))) continue;
                Bind(component, member, node);
                open.RemoveAll(f => f.Member == member);
            }
            foreach (var (member, isRequired) in open)
                if (isRequired) _faults.Add(component.Source, $"{component.Type}.{member.Name} is empty: no node fills it");
        }
    }

    void Bind(ComponentPlan component, Member member, NodePlan node)
    {
        component.Bind(member, node);
        if (member.Reference!.Type != typeof(ClipPlayer)) return;
        foreach (var state in member.States)
            if (!node.Clips.Exists(c => c.Name == state)) _faults.Add(node.Source, $"no state \"{state}\", which {component.Type} plays");
    }

    void FindLabel(NodePlan node)
    {
        var source = node.Source;
        if (node.Find(typeof(IShowsText)) is not { } text) return;
        if (text.Values.Exists(v => v.Member.Name == nameof(IShowsText.Value))) return;
        // Texts that a shared template leaves open are looked up by the names of the elements that use it, the outermost first.
        var names = source.OwnNames.ToList();
        var givenKey = source["label"];
        for (var user = source.LabelSource; user is not null; user = user.LabelSource)
        {
            names.InsertRange(0, user.OwnNames);
            givenKey ??= user["label"];
        }
        if (givenKey is { } key)
        {
            node.Label = new LabelPlan([key.Text], true);
            if (node.Label.MissingKey is not null && TextTables.Version > 0) _faults.Add(key, $"no text \"{key.Text}\"");
        }
        else if (names.Count > 0) node.Label = LabelPlan.Of(Above(node), names);
    }

    static IEnumerable<NodePlan> Above(NodePlan node)
    {
        for (var above = node.Parent; above is not null; above = above.Parent) yield return above;
    }

    static string DescriptionOf(NodePlan node) =>
        node.Components.Count == 0 ? $"the node \"{node.Name}\"" : string.Join(" with ", node.Components.Select(c => c.Type.Name));
}
