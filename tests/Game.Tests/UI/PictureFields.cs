using System.Reflection;
using System.Reflection.Emit;

namespace Ostra.Tests.UI;

/// <summary>Finds the fields whose pictures are set by code. All other pictures stay as their template has them.</summary>
static class PictureFields
{
    const BindingFlags Declared = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    static readonly MethodInfo[] Setters = [typeof(Image).GetProperty(nameof(Image.Sprite))!.SetMethod!, typeof(Picture).GetProperty(nameof(Picture.Sprite))!.SetMethod!];
    static readonly Dictionary<short, OpCode> Codes =
        typeof(OpCodes).GetFields().Select(code => (OpCode)code.GetValue(null)!).ToDictionary(code => code.Value);
    static readonly HashSet<FieldInfo> SetByCode = [.. new[] { "Toolkit", "SharedOutGame", "Game" }.Select(Assembly.Load).SelectMany(Read)];
    static readonly Dictionary<Type, FieldInfo[]> Known = [];

    /// <summary>The pictures in these fields of a component.</summary>
    public static IEnumerable<Visual> Of(Component component)
    {
        var type = component.GetType();
        if (!Known.TryGetValue(type, out var fields)) Known[type] = fields = [.. FieldsOf(type).Where(SetByCode.Contains)];
        return fields.SelectMany(field => field.GetValue(component) switch
        {
            Visual picture => [picture],
            IEnumerable<Visual> pictures => pictures,
            _ => [],
        });
    }

    static IEnumerable<FieldInfo> FieldsOf(Type? type) => type is null ? [] : type.GetFields(Declared).Concat(FieldsOf(type.BaseType));

    static IEnumerable<FieldInfo> Read(Assembly assembly) =>
        from type in assembly.GetTypes()
        from method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared))
        from field in Read(method)
        select field;

    /// <summary>The field that was read last before a call to a setter holds what is set.</summary>
    static IEnumerable<FieldInfo> Read(MethodBase method)
    {
        var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        FieldInfo? last = null;
        for (var at = 0; at < code.Length;)
        {
            var operation = Codes[code[at] == 0xFE ? (short)(0xFE00 | code[++at]) : code[at]];
            at++;
            if (operation == OpCodes.Ldfld && method.Module.ResolveField(BitConverter.ToInt32(code, at), TypesOf(method.DeclaringType), TypesOf(method)) is { } field
                && (typeof(Visual).IsAssignableFrom(field.FieldType) || typeof(IEnumerable<Visual>).IsAssignableFrom(field.FieldType)))
                last = field;
            else if (operation == OpCodes.Callvirt && last is not null
                && Setters.Contains(method.Module.ResolveMethod(BitConverter.ToInt32(code, at), TypesOf(method.DeclaringType), TypesOf(method))))
                yield return last;
            at += operation.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }

    static Type[]? TypesOf(Type? type) => type is { IsGenericType: true } ? type.GetGenericArguments() : null;
    static Type[]? TypesOf(MethodBase method) => method.IsGenericMethod ? method.GetGenericArguments() : null;
}
