using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>What templates need to know of a class of components, found out once.</summary>
sealed class ComponentType
{
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    static readonly ConcurrentDictionary<Type, ComponentType> KnownTypes = new();

    readonly Dictionary<string, Member> _members = new(StringComparer.Ordinal);

    ComponentType(Type type)
    {
        Type = type;
        var nullability = new NullabilityInfoContext();
        var open = new List<(Member, bool)>();
        Component? sample = null;
        for (var at = type; at is not null && at != typeof(Component) && at != typeof(object); at = at.BaseType)
        {
            foreach (var declared in at.GetMembers(Declared))
            {
                if (Member.Of(declared) is not { } member || !_members.TryAdd(member.Name, member)) continue;
                if (member.Field is not { } field || member.Reference is not { } reference) continue;
                if (reference.Type.IsInterface || type.Assembly == typeof(Component).Assembly) continue;
                // Templates needn't fill fields that the constructor has filled.
                if (!type.IsAbstract && field.GetValue(sample ??= Create()) is not null) continue;
                open.Add((member, nullability.Create(field).WriteState != NullabilityState.Nullable));
            }
        }
        if (typeof(Component).GetProperty(nameof(Component.Enabled)) is { } enabled) _members.TryAdd(enabled.Name, Member.Of(enabled)!);
        OpenFields = open;
        Needs = [.. type.GetCustomAttributes<NeedsAttribute>(true).SelectMany(n => n.Components)];
    }

    public Type Type { get; }
    public string Name => Type.Name;
    public IReadOnlyList<Type> Needs { get; }

    /// <summary>
    /// Fields for nodes and components that the constructor leaves empty, and whether they must be filled. The engine's own components have none.
    /// </summary>
    public IReadOnlyList<(Member Member, bool IsRequired)> OpenFields { get; }

    public static ComponentType Of(Type type) => KnownTypes.GetOrAdd(type, static type => new(type));

    public Component Create() => (Component)Activator.CreateInstance(Type, nonPublic: true)!;

    /// <summary>The member of exactly this name, or of this name with a capital letter.</summary>
    public Member? Find(string name) =>
        _members.GetValueOrDefault(name) ?? (char.IsLower(name[0]) ? _members.GetValueOrDefault(char.ToUpperInvariant(name[0]) + name[1..]) : null);

    public override string ToString() => Name;
}
