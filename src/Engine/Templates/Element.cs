namespace Engine;

/// <summary>The text of an attribute and where it stands.</summary>
readonly record struct AttributeValue(string Text, string File, int Line)
{
    public string[] Words => Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}

/// <summary>An element of a template: first as it is written in its file, later merged with the shared templates that it uses.</summary>
sealed class Element(string name, string file, int line)
{
    public string Name { get; } = name;
    public string File { get; set; } = file;
    public int Line { get; set; } = line;

    /// <summary>The components that the element names, in order: those of the shared templates that it uses, then its own name and <c>add</c>.</summary>
    public List<AttributeValue> ComponentNames { get; } = [];

    /// <summary>The attributes, in the order in which they are applied.</summary>
    public List<KeyValuePair<string, AttributeValue>> Values { get; } = [];
    public List<Element> Children { get; } = [];

    /// <summary>
    /// If this text's value is a parameter of a shared template and wasn't given, the element that
    /// uses the template. The text is then looked up by the names of that element.
    /// </summary>
    public Element? LabelSource { get; set; }

    public bool IsNode => Name is not ("Clip" or "Set" or "Key");

    public AttributeValue? this[string name]
    {
        get
        {
            foreach (var value in Values)
                if (value.Key == name) return value.Value;
            return null;
        }
    }

    public AttributeValue? Take(string name)
    {
        var value = this[name];
        if (value is not null) Values.RemoveAll(v => v.Key == name);
        return value;
    }

    /// <summary>Sets an attribute, which is then applied after all others.</summary>
    public void Set(string name, AttributeValue value)
    {
        Values.RemoveAll(v => v.Key == name);
        Values.Add(new(name, value));
    }

    /// <summary>The names by which other elements can refer to it: its name, the fields that it fills, and its components.</summary>
    public IEnumerable<string> Names => OwnNames.Concat(ComponentNames.Select(k => k.Text));

    /// <summary>The fields that it fills, and its name.</summary>
    public IEnumerable<string> OwnNames => (this["field"]?.Words ?? []).Concat(this["name"]?.Words ?? []);

    public Element? Find(string name)
    {
        if (IsNode && Names.Contains(name)) return this;
        return FindBelow(name);
    }

    public Element? FindBelow(string name)
    {
        foreach (var child in Children)
            if (child.Find(name) is { } found) return found;
        return null;
    }

    /// <summary>Copies the element and everything below it, for repetitions.</summary>
    public Element Copy()
    {
        var copy = new Element(Name, File, Line) { LabelSource = LabelSource };
        copy.ComponentNames.AddRange(ComponentNames);
        copy.Values.AddRange(Values);
        foreach (var child in Children) copy.Children.Add(child.Copy());
        return copy;
    }
}
