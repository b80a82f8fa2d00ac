/*
 * Turns attribute texts into boxed values by the type of the member, for templates and for Styles.
 * Read tries strings and assets first, then ParsePlain, and last the named styles; if nothing
 * fits, it returns null with a message for the log. ParsePlain and its helpers only return null on
 * failure, so the wording of faults stays in Read and LoadAsset. Arrays go back through Read for
 * each item, and colours and style names go to Styles, which in turn uses Read while it loads its
 * file.
 */
using System.Globalization;
using System.Reflection;
using SkiaSharp;

namespace Engine;

/// <summary>Converts the text of an attribute to the type of the member that it sets.</summary>
static class ValueParser
{
    /// <summary>
    /// Assets.Load must stay the only public method of its name, since GetMethod throws if there
    /// are several.
    /// </summary>
    static readonly MethodInfo LoadMethod = typeof(Assets).GetMethod(nameof(Assets.Load))!;

    /// <summary>The value, or null and what is wrong with the text.</summary>
    public static object? Read(Type type, string text, out string? fault)
    {
        fault = null;
        // A nullable member is read like its plain type; a boxed value can be assigned to either.
        var plain = Nullable.GetUnderlyingType(type) ?? type;
        // Strings keep their spaces, unlike the values that are trimmed below.
        if (plain == typeof(string)) return text;
        if (plain == typeof(Template)) return LoadAsset(plain, text, out fault);
        if (plain == typeof(Sprite) || plain == typeof(Texture)) return LoadAsset(plain, PicturePath(text), out fault);
        if (plain == typeof(Sound)) return LoadAsset(plain, text, out fault);
        var value = ParsePlain(plain, text.Trim());
        if (value is not null) return value;
        // Comes after parsing, so a type that can be written out in the attribute may also be
        // given by name.
        if (Styles.Knows(plain))
        {
            if (Styles.Find(plain, text) is { } style) return style;
            fault = $"no {plain.Name} \"{text}\"";
            return null;
        }
        fault = $"\"{text}\" is no {DescriptionOf(plain)}";
        return null;
    }

    /// <summary>Reads an attribute that may be missing. An error is added to the faults.</summary>
    public static T? Read<T>(AttributeValue? attribute, Faults faults) where T : struct
    {
        // A missing attribute is no fault; the caller gets null here as it does for an unreadable
        // one.
        if (attribute is not { } value) return null;
        if (Read(typeof(T), value.Text, out var fault) is T read) return read;
        faults.Add(value, fault!);
        return null;
    }

    /// <summary>Returns the path of a picture. Templates name pictures by their path below "look", or by their full path.</summary>
    static string PicturePath(string text) => Assets.Has("look/" + text) ? "look/" + text : text;

    /// <summary>
    /// The decimal sign is a point in any system language. Texts such as "NaN" or "1e99", which
    /// becomes infinite as a float, are refused.
    /// </summary>
    public static bool TryParseNumber(ReadOnlySpan<char> text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);

    static object? LoadAsset(Type type, string path, out string? fault)
    {
        // A template that comes from a row of a table has no asset under its own path, so the
        // families are asked too.
        var exists = Assets.Has(path) || type == typeof(Template) && TemplateFamilies.Find(path) is not null;
        fault = exists ? null : $"no {DescriptionOf(type)} \"{path}\"";
        return exists ? LoadMethod.MakeGenericMethod(type).Invoke(null, [path]) : null;
    }

    static object? ParsePlain(Type type, string text)
    {
        if (type == typeof(bool)) return bool.TryParse(text, out var flag) ? flag : null;
        if (type == typeof(float)) return TryParseNumber(text, out var number) ? number : null;
        if (type == typeof(int))
            return int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var integer) ? integer : null;
        if (type == typeof(long))
            return long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var large) ? large : null;
        if (type == typeof(double)) return TryParseNumber(text, out var precise) ? (double)precise : null;
        if (type == typeof(SKColorF)) return Styles.Color(text);
        if (type == typeof(LayerMask)) return LayerMask.Of(text.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        if (type.IsEnum) return ParseEnum(type, text);
        // The count of numbers selects the constructor, and a count that a type doesn't list gives
        // null. Other types, such as float[], pass through to the steps below.
        if (ParseNumbers(text) is { } numbers)
        {
            if (type == typeof(Vector2))
                return numbers switch { [var a] => new Vector2(a), [var a, var b] => new Vector2(a, b), _ => null };
            // Two numbers leave the depth at 0: "1 2" gives (1, 2, 0), while "1" gives (1, 1, 1).
            if (type == typeof(Vector3))
                return numbers switch
                {
                    [var a] => new Vector3(a),
                    [var a, var b] => new Vector3(a, b, 0),
                    [var a, var b, var c] => new Vector3(a, b, c),
                    _ => null,
                };
            if (type == typeof(Edges))
                return numbers switch { [var a] => new Edges(a), [var a, var b, var c, var d] => new Edges(a, b, c, d), _ => null };
            // A single number is the third angle: "90" gives (0, 0, 90).
            if (type == typeof(Angles))
                return numbers switch { [var a] => new Angles(new(0, 0, a)), [var a, var b, var c] => new Angles(new(a, b, c)), _ => null };
            // With two numbers the third factor is 1, not 0, which would flatten the object: "2 3"
            // gives (2, 3, 1).
            if (type == typeof(Scaling))
                return numbers switch
                {
                    [var a] => new Scaling(new(a)),
                    [var a, var b] => new Scaling(new(a, b, 1)),
                    [var a, var b, var c] => new Scaling(new(a, b, c)),
                    _ => null
                };
        }
        if (type.IsArray && type.GetElementType() is { } item) return ParseArray(item, text);
        return ParseOwnType(type, text);
    }

    /// <summary>
    /// Each word is one item, so "1 2" as a Vector2[] gives (1, 1) and (2, 2). One unreadable word
    /// rejects the whole array, and the caller's fault then quotes the full text. An empty text
    /// gives an empty array.
    /// </summary>
    static Array? ParseArray(Type item, string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var list = Array.CreateInstance(item, words.Length);
        for (var i = 0; i < words.Length; i++)
        {
            if (Read(item, words[i], out _) is not { } value) return null;
            list.SetValue(value, i);
        }
        return list;
    }

    /// <summary>Reads types that can parse themselves (<see cref="IParsable{TSelf}"/>), such as the ranges of an emitter.</summary>
    static object? ParseOwnType(Type type, string text)
    {
        if (type.GetInterfaces().All(i => !i.IsGenericType || i.GetGenericTypeDefinition() != typeof(IParsable<>))) return null;
        // Looks for the public TryParse with exactly these parameters; a type without one gives
        // null.
        var parse = type.GetMethod("TryParse", [typeof(string), typeof(IFormatProvider), type.MakeByRefType()]);
        // A type's own parser doesn't know the names in Styles, so they are replaced by
        // hexadecimal numbers first. Invoke writes the out parameter back into the last place of
        // this array.
        object?[] arguments = [Styles.ReplaceColorNames(text), CultureInfo.InvariantCulture, null];
        return parse?.Invoke(null, arguments) is true ? arguments[2] : null;
    }

    /// <summary>
    /// Spaces become commas, so that "Left Top" combines two flags. Enum.TryParse would accept "7"
    /// even if no member has that value, so a leading digit is refused; an empty text counts as one
    /// through the default '0'.
    /// </summary>
    static object? ParseEnum(Type type, string text) =>
        !char.IsAsciiDigit(text.FirstOrDefault('0')) && Enum.TryParse(type, text.Replace(' ', ','), ignoreCase: true, out var word) ? word : null;

    /// <summary>
    /// Gives all numbers or null, never a part of them. An empty text gives an empty array, which
    /// fits none of the types in ParsePlain that are made of numbers.
    /// </summary>
    static float[]? ParseNumbers(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (var i = 0; i < words.Length; i++)
            if (!TryParseNumber(words[i], out numbers[i])) return null;
        return numbers;
    }

    /// <summary>
    /// Completes messages such as "x" is no number. For an enum it lists the members, so that the
    /// log shows which words are allowed.
    /// </summary>
    static string DescriptionOf(Type type) => type switch
    {
        _ when type == typeof(float) || type == typeof(double) => "number",
        _ when type == typeof(int) || type == typeof(long) => "whole number",
        _ when type == typeof(bool) => "true or false",
        _ when type == typeof(SKColorF) => "colour",
        _ when type == typeof(Sprite) || type == typeof(Texture) => "picture",
        _ when type.IsEnum => $"{type.Name} ({string.Join(' ', Enum.GetNames(type))})",
        _ => type.Name,
    };
}
