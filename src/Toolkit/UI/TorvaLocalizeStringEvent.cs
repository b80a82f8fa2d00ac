namespace Torva.Localization;

/// <summary>Puts one text of the player's language into a label when it is created.</summary>
public sealed class TorvaLocalizeStringEvent : Component
{
    string _table = "", _entry = "";
    Text? _richText;

    protected override void OnCreate()
    {
        if (_richText is not null && TextTables.Has(_table, _entry)) _richText.Value = TextTables.Get(_table, _entry);
    }
}
