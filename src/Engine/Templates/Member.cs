using System.Reflection;

namespace Engine;

/// <summary>A field or property that a template can set, private ones and those of base classes too.</summary>
sealed class Member
{
    readonly FieldInfo? _field;
    readonly PropertyInfo? _property;

    Member(string name, Type type, MemberInfo declared)
    {
        Name = name;
        Type = type;
        _field = declared as FieldInfo;
        _property = declared as PropertyInfo;
        Reference = TemplateReference.Of(type);
        States = declared.GetCustomAttribute<StatesAttribute>()?.Names ?? [];
    }

    public string Name { get; }
    public Type Type { get; }

    /// <summary>What the member takes from a node; null for plain values.</summary>
    public TemplateReference? Reference { get; }
    public IReadOnlyList<string> States { get; }
    public FieldInfo? Field => _field;

    /// <summary>The class that declares the property; null for fields.</summary>
    public Type? Owner => _property?.DeclaringType;

    public void Set(object target, object? value)
    {
        if (_field is not null) _field.SetValue(target, value);
        else _property!.SetValue(target, value);
    }

    public object? Get(object target) => _field is not null ? _field.GetValue(target) : _property!.GetValue(target);

    /// <summary>Returns a delegate that sets the property without boxing, for values that change in every frame. Null for fields.</summary>
    public Delegate? Setter(Type delegateType) => _property?.SetMethod?.CreateDelegate(delegateType);

    public static Member? Of(MemberInfo declared) => declared switch
    {
        FieldInfo { IsLiteral: false } field when !field.Name.StartsWith('<') => new(field.Name, field.FieldType, field),
        PropertyInfo { SetMethod: not null } property when property.GetIndexParameters().Length == 0 =>
            new(property.Name, property.PropertyType, property),
        _ => null,
    };
}
