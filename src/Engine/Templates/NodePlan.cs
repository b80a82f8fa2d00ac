namespace Engine;

/// <summary>All that a template says about one node, ready to be made any number of times.</summary>
sealed class NodePlan(Template template, Element source, NodePlan? parent)
{
    public Template Template { get; } = template;
    public Element Source { get; } = source;
    public NodePlan? Parent { get; } = parent;
    public List<NodePlan> Children { get; } = [];

    /// <summary>The index in the template. Parents come before their children, and everything below a node follows directly after it.</summary>
    public int Number { get; set; }

    /// <summary>How many nodes it makes, itself included.</summary>
    public int Count { get; set; } = 1;

    public string Name { get; set; } = "";
    public bool Active { get; set; } = true;
    public int? Layer { get; set; }
    public bool InCanvas { get; set; }
    public Vector3 Position { get; set; }
    public Vector3 Angles { get; set; }
    public Vector3 Scale { get; set; } = Vector3.One;
    public BoxPlan? Box { get; set; }

    public List<ComponentPlan> Components { get; } = [];
    public List<Clip> Clips { get; } = [];
    public LabelPlan? Label { get; set; }

    public ComponentPlan? Find(Type type) => Components.Find(c => type.IsAssignableFrom(c.Type.Type));

    /// <summary>Returns what a clip can animate under this name, or null.</summary>
    public ClipChannel? ChannelOf(string name)
    {
        if (ClipChannel.Of(name) is { } channel) return channel;
        if (name == "size" && InCanvas) return new SizeChannel();
        foreach (var component in Components)
            if (component.Type.Find(name) is { Reference: null } member) return new MemberChannel(component.Type, member);
        return null;
    }

    public override string ToString() => Name;
}

/// <summary>A component, the values of its members and the nodes that its fields hold.</summary>
sealed class ComponentPlan(ComponentType type, AttributeValue source)
{
    public ComponentType Type { get; } = type;

    /// <summary>Where the template names it.</summary>
    public AttributeValue Source { get; } = source;
    public List<(Member Member, object Value, AttributeValue Source)> Values { get; } = [];
    public List<Binding> Bindings { get; } = [];

    public void Bind(Member member, NodePlan node)
    {
        var binding = Bindings.Find(b => b.Member == member);
        if (binding is null)
        {
            binding = new(member);
            Bindings.Add(binding);
        }
        binding.Nodes.Add(node);
    }

    public bool IsSet(Member member) => Bindings.Exists(b => b.Member == member) || Values.Exists(v => v.Member == member);
}

/// <summary>A field and the nodes that fill it.</summary>
sealed class Binding(Member member)
{
    public Member Member { get; } = member;
    public List<NodePlan> Nodes { get; } = [];
}
