using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>
/// Neighbouring pixels in one vector, with the instructions that <see cref="Blitter"/> needs. Code that uses this interface works with
/// vectors of any size. Operators treat the vector as 16-bit numbers. As in AVX2, bytes move only within each 128 bits, except in
/// <see cref="Pick"/> and <see cref="Alternate"/>.
/// </summary>
unsafe interface IPixels<T> where T : struct, IPixels<T>
{
    /// <summary>The number of pixels in the vector.</summary>
    static abstract int Count { get; }

    /// <summary>Whether all pixels are transparent.</summary>
    bool IsZero { get; }

    /// <summary>Whether all pixels are opaque.</summary>
    bool IsOpaque { get; }

    /// <summary>Loads as many pixels as the vector holds, even beyond the end of a row.</summary>
    static abstract T Load(uint* pixels);

    /// <summary>Stores all pixels, or only the first ones if fewer are left.</summary>
    void Store(uint* target, int left);

    /// <summary>Fills the vector with copies of 32 bits.</summary>
    static abstract T Repeat(uint bits);

    /// <summary>Fills the vector with copies of 128 bits.</summary>
    static abstract T Repeat(Vector128<byte> bits);

    static abstract T operator |(T a, T b);
    static abstract T operator +(T a, T b);
    static abstract T operator -(T a, T b);
    static abstract T operator *(T a, T b);
    static abstract T operator >>>(T a, int bits);

    /// <summary>Interleaves the bytes in the lower half of each 128 bits.</summary>
    static abstract T UnpackLow(T a, T b);

    /// <summary>Interleaves the bytes in the upper half of each 128 bits.</summary>
    static abstract T UnpackHigh(T a, T b);

    /// <summary>Converts 16-bit numbers to bytes, the reverse of unpacking. Those that are too large become 255.</summary>
    static abstract T Pack(T a, T b);

    /// <summary>Returns the bytes with these indices, which are below 16.</summary>
    static abstract T Shuffle(T bytes, T indices);

    /// <summary>Adds bytes. Sums that are too large become 255.</summary>
    static abstract T AddSaturate(T a, T b);

    /// <summary>Returns the averages of bytes, rounded up.</summary>
    static abstract T Average(T a, T b);

    /// <summary>
    /// Multiplies bytes by weights, and adds each two neighbouring products to a 16-bit number.
    /// Their weights must add up to at most 127: processors differ in what they do with larger sums.
    /// </summary>
    static abstract T MultiplyAddAdjacent(T bytes, T weights);

    /// <summary>Returns a * b / 32768, rounded, for signed 16-bit numbers.</summary>
    static abstract T MultiplyHighRoundScale(T a, T b);

    /// <summary>Returns the 32-bit numbers start, start + step, start + 2 * step and so on.</summary>
    static abstract T Steps(int start, int step);

    /// <summary>Adds 32-bit numbers.</summary>
    static abstract T Advance(T a, T b);

    /// <summary>Stores the index of the image pixel at each pair of coordinates, or 0 for those after the last one that is left.</summary>
    static abstract void Locate(T us, T vs, int stride, int left, int* indices);

    /// <summary>
    /// Loads the image pixels at half of the places, each with its right neighbour: those
    /// that <see cref="UnpackLow"/> would take, or the others from places + 2.
    /// </summary>
    static abstract T LoadPairs(uint* pixels, int* indices);

    /// <summary>Converts coordinates to indices for <see cref="Pick"/>.</summary>
    /// <param name="first">The column of the image that gets the index 0.</param>
    static abstract T Indices(T us, int first);

    /// <summary>Loads the pixels with these indices from as many as the vector holds, or from twice as many.</summary>
    static abstract T Pick(uint* pixels, T indices, bool fromTwice);

    /// <summary>Returns the pixels of both vectors in turn.</summary>
    static abstract (T First, T Second) Alternate(T even, T odd);
}
