/*
 * Turns the XML text of a template into a tree of elements that remember their file and line, and
 * gathers the parameters that their attributes mention. Read walks through the XML once with a
 * stack of open elements; the constructor then searches the finished tree for parameters. Errors
 * don't throw but end up in Faults, beside whatever could be read.
 */
using System.Text.RegularExpressions;
using System.Xml;

namespace Engine;

/// <summary>The elements of one file as they are written there. If the XML itself is malformed, everything before the error is kept.</summary>
sealed partial class TemplateFile
{
    TemplateFile(Element? root, IReadOnlyList<string> faults)
    {
        Root = root;
        Faults = faults;
        if (root is not null) Collect(root);
    }

    /// <summary>
    /// Null if the XML fails before its first element.
    /// </summary>
    public Element? Root { get; }
    public IReadOnlyList<string> Faults { get; }

    /// <summary>The names that stand as <c>$name</c> or <c>${name|default}</c> somewhere in the file.</summary>
    public HashSet<string> Parameters { get; } = new(StringComparer.Ordinal);

    /// <summary>
    /// In "${size|12}" the name is "size" and the default "12"; "$size" and "${size}" have no
    /// default.
    /// </summary>
    [GeneratedRegex(@"\$(?:(?<name>\w+)|\{(?<name>\w+)(?:\|(?<default>[^}]*))?\})")]
    public static partial Regex Parameter { get; }

    public static TemplateFile Read(string path, string text)
    {
        var file = path + ".xml";
        var faults = new Faults();
        Element? root = null;
        try
        {
            // A DTD raises an XmlException and so becomes a fault like any other malformed XML.
            using var reader = XmlReader.Create(new StringReader(text),
                new XmlReaderSettings { IgnoreWhitespace = true, IgnoreComments = true, DtdProcessing = DtdProcessing.Prohibit });
            var lines = (IXmlLineInfo)reader;
            var open = new Stack<Element>();
            while (reader.Read())
            {
                if (reader.NodeType == XmlNodeType.EndElement) open.Pop();
                if (reader.NodeType == XmlNodeType.Text)
                    faults.Add(file, lines.LineNumber, $"text belongs in an attribute, not here: \"{reader.Value.Trim()}\"");
                if (reader.NodeType != XmlNodeType.Element) continue;
                var element = new Element(reader.Name, file, lines.LineNumber);
                if (open.TryPeek(out var parent)) parent.Children.Add(element);
                else root = element;
                // Must come before the attributes: once the reader stands on one, IsEmptyElement
                // no longer speaks of the element. An empty element has no end tag to pop it, so
                // on the stack it would adopt its siblings.
                if (!reader.IsEmptyElement) open.Push(element);
                while (reader.MoveToNextAttribute()) element.Set(reader.Name, new(reader.Value, file, lines.LineNumber));
            }
        }
        catch (XmlException error)
        {
            faults.Add(file, error.LineNumber, error.Message);
        }
        return new(root, faults.Lines);
    }

    void Collect(Element element)
    {
        foreach (var (_, value) in element.Values)
            foreach (Match match in Parameter.Matches(value.Text)) Parameters.Add(match.Groups["name"].Value);
        foreach (var child in element.Children) Collect(child);
    }
}
