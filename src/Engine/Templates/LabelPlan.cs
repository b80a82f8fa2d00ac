using System.Text;

namespace Engine;

/// <summary>The keys under which a text without a value of its own is looked up. Those of the nearest component come first.</summary>
sealed class LabelPlan(IReadOnlyList<string> keys, bool isNamed)
{
    string? _key;
    int _checkedVersion = -1;

    /// <summary>The text, or null if there is none for any key.</summary>
    public string? Text
    {
        get
        {
            if (_checkedVersion != TextTables.Version)
            {
                _checkedVersion = TextTables.Version;
                _key = keys.FirstOrDefault(key => TextTables.Find(key) is not null);
            }
            // Texts are written with straight apostrophes, but shown with typographic ones.
            return _key is null ? null : TextTables.Find(_key)!.Replace('\'', '\u2019');
        }
    }

    /// <summary>The key that the template itself names, if no table has it.</summary>
    public string? MissingKey => isNamed && Text is null ? keys[0] : null;

    /// <summary>"GiftBoxPopup" and "_closeButton" make "label-gift-box-popup-close-button".</summary>
    public static LabelPlan Of(IEnumerable<NodePlan> above, IReadOnlyList<string> names)
    {
        var keys = new List<string>();
        foreach (var node in above)
            foreach (var component in node.Components)
                foreach (var name in names)
                    keys.Add($"label-{Kebab(component.Type.Name)}-{Kebab(name)}");
        return new(keys, false);
    }

    public static string Kebab(string name)
    {
        var kebab = new StringBuilder();
        name = name.Trim('_');
        for (var i = 0; i < name.Length; i++)
        {
            if (StartsWord(name, i) && kebab[^1] != '-') kebab.Append('-');
            kebab.Append(name[i] == '_' ? '-' : char.ToLowerInvariant(name[i]));
        }
        return kebab.ToString();
    }

    /// <summary>Whether a word begins at this capital letter: "B" in "CloseButton", and "P" in "VIPPopup".</summary>
    static bool StartsWord(string name, int i)
    {
        if (i == 0 || !char.IsUpper(name[i])) return false;
        if (!char.IsUpper(name[i - 1])) return true;
        return i + 1 < name.Length && char.IsLower(name[i + 1]);
    }
}
