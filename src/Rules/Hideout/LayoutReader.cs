/*
 * Turns the JSON text of a stored room into a HideoutLayoutDocument by walking it with a
 * forward-only Utf8JsonReader. VersionOf looks at the start of the text alone, so that the caller
 * can choose the LayoutParts for a second reader, whose Read walks the text again from its start.
 * The methods for elements and their details all advance the shared _json field, so they must be
 * called in the order in which LayoutWriter writes the keys. LayoutParts decides which keys are
 * looked for at all, since looking for a key already consumes a token.
 */
using System.Text;
using System.Text.Json;
using System.Web;
using Shared.Utility;

namespace Ostra;

/// <summary>
/// Reads layout documents in a single pass, with their keys in a fixed order. If a key isn't at its place, this is logged, and
/// its value gets a default, so that visitors see as much of the room as possible. A value of the wrong type or a missing date throws an exception.
/// </summary>
/// <param name="parts">The parts that the document's version has.</param>
ref struct LayoutReader(string json, LayoutParts parts)
{
    /// <summary>
    /// Used both for versions without poses and for a pose that is missing or null.
    /// </summary>
    const string NoPose = "Empty";
    static readonly CharacterStatusDto NoStatus = new(0, 0, 0, 0, 0, 0, default, default, 0);
    /// <summary>
    /// A record with init-only values, so one instance can serve all actions that have no
    /// condition.
    /// </summary>
    static readonly HideoutActionCondition NoCondition = new(0, 0, "");

    /// <summary>
    /// The position in the text lives in this struct field. A copy would advance on its own, so
    /// helpers get it by ref.
    /// </summary>
    Utf8JsonReader _json = new(Encoding.UTF8.GetBytes(json));

    /// <summary>Returns the version that a document names. The first version named none.</summary>
    public static string VersionOf(string json)
    {
        var reader = new LayoutReader(json, default);
        reader.Expect(JsonTokenType.StartObject);
        // Only the first key is looked at. If a text starts with restore_characters instead of
        // header, it counts as 1.0.0.
        if (!reader.ReadHeaderName()) return LayoutSerializerRegistry.FirstVersion;
        reader.Expect(JsonTokenType.StartObject);
        return reader.Property<string>("version", null) ?? throw new FormatException("the layout's header has no version");
    }

    /// <summary>
    /// Tests for a common bit, so pass single parts: version 3 has 31 (15 + 16), and 31 &amp; 32 is
    /// 0, so it has no PairTag. A combined value like Second would match on one common bit already.
    /// </summary>
    readonly bool Has(LayoutParts part) => (parts & part) != 0;

    public HideoutLayoutDocument Read()
    {
        Expect(JsonTokenType.StartObject);
        // VersionOf used a reader of its own, so the header is still ahead here. The loop skips to
        // the first closing brace, so the header must not contain another object.
        if (Has(LayoutParts.Header))
            while (_json.Read() && _json.TokenType != JsonTokenType.EndObject) { }

        var characters = new List<LayoutedCharacter>();
        if (ReadName("restore_characters"))
            ReadAll(characters, static (ref reader) => reader.Character(MakeCharacter));
        var furnitures = new List<LayoutedFurniture>();
        if (ReadName("restore_furnitures")) ReadAll(furnitures, static (ref reader) => reader.Furniture());
        // Stays null if the key or its owned object is missing. LayoutWriter.Write refuses such a
        // document.
        var background = ReadName("restore_back_ground") ? Background() : null;
        var costumes = new List<LayoutedAnotherCostume>();
        // Has must come first: ReadName consumes a token, which in versions 1 and 2 would be the
        // closing brace that the last Expect waits for.
        if (Has(LayoutParts.AnotherCostumes) && ReadName("restore_another_costume"))
            ReadAll(costumes, static (ref reader) => reader.Character(MakeAnotherCostume));
        Expect(JsonTokenType.EndObject);
        return new(characters, furnitures, background, costumes);

        // This and MakeAnotherCostume are passed to Character, as both kinds have the same keys
        // and differ only in the types that are built.
        static LayoutedCharacter MakeCharacter(ItemData owned, CharacterData place) => new(
            new OwnedCharacter(owned.ResourceId, owned.LimitCount, owned.Count, owned.IsCognized, owned.Tag, place.PairTag,
                place.SkinTag, owned.AcquisitionAt, place.Status, place.Actions, place.Released),
            place.LayoutId, place.ParentLayoutId, place.Anchor, place.Pose);
        static LayoutedAnotherCostume MakeAnotherCostume(ItemData owned, CharacterData place) => new(
            new OwnedAnotherCostume(owned.ResourceId, owned.LimitCount, owned.Count, owned.IsCognized, owned.Tag, place.PairTag,
                place.SkinTag, owned.AcquisitionAt, place.Status, place.Actions, place.Released),
            place.LayoutId, place.ParentLayoutId, place.Anchor, place.Pose);
    }

    /// <summary>
    /// Func has no ref parameter, and without ref an element would be read from a copy, leaving the
    /// reader of ReadAll where it was.
    /// </summary>
    delegate T? ReadElement<T>(ref LayoutReader reader);

    /// <summary>The data that all items have.</summary>
    readonly record struct ItemData(int ResourceId, int LimitCount, int Count, bool IsCognized, string Tag, DateTime AcquisitionAt);

    /// <summary>The additional data of couriers, in their usual clothes or in another outfit.</summary>
    readonly record struct CharacterData(string ParentLayoutId, string LayoutId, CellIndex Anchor, string Pose, CharacterStatusDto Status,
        IReadOnlyList<HideoutAction> Actions, IReadOnlyList<HideoutAction> Released, string PairTag, string SkinTag);

    /// <summary>
    /// Takes the brackets of the array and the outer braces of its elements, while read takes only
    /// what is between those braces. For [{..},{..}] it consumes [ and {, calls read, consumes },
    /// does the same for the second element, and ends on ]. An element that comes back as null
    /// isn't added.
    /// </summary>
    void ReadAll<T>(List<T> elements, ReadElement<T> read) where T : class
    {
        Expect(JsonTokenType.StartArray);
        // Any token but an opening brace ends the loop, and this check has then consumed it.
        while (_json.Read() && _json.TokenType == JsonTokenType.StartObject)
        {
            if (read(ref this) is { } element) elements.Add(element);
            Expect(JsonTokenType.EndObject);
        }
    }

    T? Character<T>(Func<ItemData, CharacterData, T> make) where T : class
    {
        var parent = Text("parent_layout_id");
        var id = Text("layout_id");
        var anchor = Anchor();
        var pose = Has(LayoutParts.Pose) ? Property("pose_state", NoPose) ?? NoPose : NoPose;
        // Without owned there is nothing to build an item from, so null tells ReadAll to leave the
        // element out.
        if (!ReadName("owned")) return null;
        Expect(JsonTokenType.StartObject);
        var status = ReadName("status_dto") ? Status() : NoStatus;
        var actions = ReadName("action_dtos") ? Actions() : [];
        var released = ReadName("released_action_dtos") ? Actions() : [];
        var pairTag = Has(LayoutParts.PairTag) ? Decoded("pair_character_tag") : "";
        // Version 1 stored the tag as it was. Decoding it could change it: a+b would become "a b".
        var skinTag = Has(LayoutParts.EncodedSkinTag) ? Decoded("skin_tag") : Text("skin_tag");
        var owned = OwnedElement();
        // Closes owned. The brace of the element itself is left to ReadAll.
        Expect(JsonTokenType.EndObject);
        return make(owned, new(parent, id, anchor, pose, status, actions, released, pairTag, skinTag));
    }

    LayoutedFurniture? Furniture()
    {
        var id = Text("layout_id");
        var anchor = Anchor();
        if (!ReadName("owned")) return null;
        Expect(JsonTokenType.StartObject);
        // Comes before the shared keys, because the writers append those to an object that already
        // has its own.
        var size = (FurnitureSize)Number("size");
        var owned = OwnedElement();
        Expect(JsonTokenType.EndObject);
        return new(new(owned.ResourceId, owned.LimitCount, owned.Count, owned.IsCognized, owned.Tag, owned.AcquisitionAt,
            size), id, anchor);
    }

    /// <summary>
    /// The background is a single object and not a list, so both pairs of braces are consumed here
    /// rather than in ReadAll.
    /// </summary>
    LayoutedBackground? Background()
    {
        Expect(JsonTokenType.StartObject);
        LayoutedBackground? background = null;
        if (ReadName("owned"))
        {
            Expect(JsonTokenType.StartObject);
            var owned = OwnedElement();
            Expect(JsonTokenType.EndObject);
            background = new(new OwnedBackground(owned.ResourceId, owned.LimitCount, owned.Count, owned.IsCognized, owned.Tag,
                owned.AcquisitionAt));
        }
        Expect(JsonTokenType.EndObject);
        return background;
    }

    /// <summary>Reads an item. Its category comes first, but is ignored, as it is clear from the list.</summary>
    ItemData OwnedElement()
    {
        // Called only to move past the key and its value, so that resource_id is next.
        Number("category");
        var id = Number("resource_id");
        var limit = Number("layout_limit_count");
        var count = Number("owned_count");
        var isCognized = Property("is_cognized", false);
        var tag = Decoded("tag");
        var acquiredAt = Property<string>("acquisition_at", null) ?? throw new FormatException("an element of the layout has no date");
        return new(id, limit, count, isCognized, tag, TimeUtility.Parse(acquiredAt));
    }

    CharacterStatusDto Status()
    {
        Expect(JsonTokenType.StartObject);
        var level = Number("current_level");
        var maxLevel = Number("max_level");
        var exp = Number("current_exp");
        var levelExp = Number("current_level_need_exp");
        var nextExp = Number("next_level_need_exp");
        var rarity = (Rarity)Number("rarity");
        var limitBreaks = Number("limit_break_count");
        var color = (PieceColor)Number("piece_color_type");
        // The last key, but the third argument below. That's why the values go into locals first:
        // reading them in the argument list would follow the wrong order.
        var power = Number("power");
        Expect(JsonTokenType.EndObject);
        return new(level, maxLevel, power, exp, levelExp, nextExp, rarity, color, limitBreaks);
    }

    List<HideoutAction> Actions()
    {
        var actions = new List<HideoutAction>();
        Expect(JsonTokenType.StartArray);
        // Consumes the opening brace of an action, or the bracket that ends the list.
        while (_json.Read() && _json.TokenType != JsonTokenType.EndArray)
        {
            var id = Number("action_id");
            var isReleased = Property("is_released", false);
            var isKnown = Property("is_known_action", false);
            var type = (HideoutActionType)Number("character_action_type");
            // The cast accepts any number, so one that the enum doesn't define is noticed only
            // here. Version 1 keeps such a number.
            if (Has(LayoutParts.CheckedActionType) && !Enum.IsDefined(type)) type = HideoutActionType.OnFurniture;
            var how = Decoded("activate_conditions_text");
            var title = Decoded("action_title");
            var characters = JsonProperties.ReadArrayProperty<int>("character_ids", ref _json) ?? [];
            var condition = ReadName("condition_dto") ? Condition() : NoCondition;
            Expect(JsonTokenType.EndObject);
            actions.Add(new(id, isReleased, isKnown, type, condition, characters, how, title));
        }
        return actions;
    }

    HideoutActionCondition Condition()
    {
        Expect(JsonTokenType.StartObject);
        // Arguments are evaluated from left to right, which is also the order of the keys, so they
        // can't be rearranged freely.
        var condition = new HideoutActionCondition(Number("action_conditions_id"), Number("release_level"),
            Decoded("release_conditions_text"));
        Expect(JsonTokenType.EndObject);
        return condition;
    }

    /// <summary>
    /// The tuple is evaluated from left to right as well, so x is read before y.
    /// </summary>
    CellIndex Anchor() => (Number("anchor_index_x"), Number("anchor_index_y"));
    int Number(string name) => Property(name, 0);
    string Text(string name) => Property<string>(name, null) ?? "";
    /// <summary>
    /// Undoes the UrlEncode of the writers: "a b" is stored as a+b and comes back as "a b".
    /// </summary>
    string Decoded(string name) => HttpUtility.UrlDecode(Text(name));
    T? Property<T>(string name, T? other) => JsonProperties.ReadProperty(name, ref _json, other);

    /// <summary>
    /// Consumes one token even if it is of another kind, and only logs the difference, so that
    /// reading goes on. Malformed JSON still throws, out of Read.
    /// </summary>
    void Expect(JsonTokenType kind)
    {
        if (!_json.Read()) Log.Warning("not has value");
        else if (_json.TokenType != kind) Log.Warning($"not has {kind}");
    }

    /// <summary>
    /// Consumes one token in either case. On true the reader stands on the name, and the caller
    /// goes on with the value.
    /// </summary>
    bool ReadName(string name)
    {
        if (!_json.Read())
        {
            Log.Error($"propertyName:{name} is not found");
            return false;
        }
        if (IsNamed(name, out var matchName)) return true;
        Log.Error($"invalid name state propertyName:{name},hasPropertyName:{_json.TokenType == JsonTokenType.PropertyName} / "
            + $"matchName:{matchName} / value:{Encoding.UTF8.GetString(_json.ValueSpan)}");
        return false;
    }

    /// <summary>
    /// Does the same as ReadName but logs only warnings, as a document of the first version has no
    /// header.
    /// </summary>
    bool ReadHeaderName()
    {
        const string name = "header";
        if (!_json.Read()) Log.Warning($"invalid read content propertyName:{name} is not found");
        else if (IsNamed(name, out var matchName)) return true;
        else Log.Warning($"invalid name state propertyName:{name},hasPropertyName:{_json.TokenType == JsonTokenType.PropertyName} / matchName:{matchName}");
        return false;
    }

    readonly bool IsNamed(string name, out bool matchName)
    {
        // The pattern binds tighter than &&, so the text is compared for names and strings alike,
        // and not for braces or numbers, on which ValueTextEquals throws. If "owned" turns up as a
        // value, matchName is true but the result is false, and the log shows both.
        matchName = _json.TokenType is JsonTokenType.PropertyName or JsonTokenType.String && _json.ValueTextEquals(name);
        return matchName && _json.TokenType == JsonTokenType.PropertyName;
    }
}
