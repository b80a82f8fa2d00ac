namespace Engine;

/// <summary>Everything that is wrong with a template, each with its file and line.</summary>
sealed class Faults
{
    readonly List<string> _lines = [];

    public IReadOnlyList<string> Lines => _lines;

    public void Add(string line)
    {
        if (!_lines.Contains(line)) _lines.Add(line);
    }

    public void Add(string file, int line, string what) => Add($"{file}({line}): {what}");

    public void Add(Element element, string what) => Add(element.File, element.Line, what);
    public void Add(in AttributeValue value, string what) => Add(value.File, value.Line, what);
}
