using System.Collections;
using System.Runtime.CompilerServices;

namespace Ostra.InGame;

/// <summary>A set of piece types. As it is queried many times in every pass, it is stored as one bit for each type.</summary>
[CollectionBuilder(typeof(PieceTypeSet), nameof(Create))]
public readonly struct PieceTypeSet : IReadOnlyCollection<PieceType>
{
    readonly uint _bits;

    PieceTypeSet(uint bits) => _bits = bits;

    public static PieceTypeSet Create(ReadOnlySpan<PieceType> types)
    {
        var bits = 0u;
        foreach (var type in types) bits |= 1u << (int)type;
        return new(bits);
    }

    public int Count => System.Numerics.BitOperations.PopCount(_bits);

    public bool Contains(PieceType type) => (_bits >> (int)type & 1) != 0;

    public IEnumerator<PieceType> GetEnumerator()
    {
        for (var type = 0; type < 32; type++)
            if (Contains((PieceType)type)) yield return (PieceType)type;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
