namespace Engine;

/// <summary>The text of an attribute and where it stands.</summary>
readonly record struct Value(string Text, string File, int Line)
{
    public string[] Words => Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}

/// <summary>An element of a template, first as it stands in its file, then with the shared looks worked in.</summary>
sealed class Element(string name, string file, int line)
{
    public string Name { get; } = name;
    public string File { get; set; } = file;
    public int Line { get; set; } = line;

    /// <summary>The components that it names, in order: its own name and <c>add</c>, before that those of what it uses.</summary>
    public List<Value> Kinds { get; } = [];

    /// <summary>In the order in which they count.</summary>
    public List<KeyValuePair<string, Value>> Values { get; } = [];
    public List<Element> Children { get; } = [];

    /// <summary>The element that uses the shared template which this one stands in, if that one names the label.</summary>
    public Element? LabelOf { get; set; }

    public bool IsNode => Name is not ("Clip" or "Set" or "Key");

    public Value? this[string name]
    {
        get
        {
            foreach (var value in Values)
                if (value.Key == name) return value.Value;
            return null;
        }
    }

    public Value? Take(string name)
    {
        var value = this[name];
        if (value is not null) Values.RemoveAll(v => v.Key == name);
        return value;
    }

    /// <summary>Counts after all that stands here already.</summary>
    public void Set(string name, Value value)
    {
        Values.RemoveAll(v => v.Key == name);
        Values.Add(new(name, value));
    }

    /// <summary>What others call it: its name, the fields that it fills, its components.</summary>
    public IEnumerable<string> Names => OwnNames.Concat(Kinds.Select(k => k.Text));

    /// <summary>The fields that it fills, and its name.</summary>
    public IEnumerable<string> OwnNames => (this["field"]?.Words ?? []).Concat(this["name"]?.Words ?? []);

    public Element? Find(string name)
    {
        if (IsNode && Names.Contains(name)) return this;
        foreach (var child in Children)
            if (child.Find(name) is { } found) return found;
        return null;
    }

    /// <summary>For repetitions.</summary>
    public Element Copy()
    {
        var copy = new Element(Name, File, Line) { LabelOf = LabelOf };
        copy.Kinds.AddRange(Kinds);
        copy.Values.AddRange(Values);
        foreach (var child in Children) copy.Children.Add(child.Copy());
        return copy;
    }
}
