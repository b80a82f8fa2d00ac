/*
 * Builds counter mode from the platform's AES, block by block. AddKeyStream encrypts a run of
 * counter values that starts at the initialisation vector, then combines the result with the input
 * by XOR. Encrypt and Decrypt are therefore the same operation, and both need the same key bytes
 * and vector.
 */
using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Kestrune;

/// <summary>AES-256 in counter mode; the key is the SHA-256 digest of the pass phrase's bytes.</summary>
public static class Aes256CtrEncryptor
{
    const int BlockSize = 16;

    public static byte[] Encrypt(byte[] plainBytes, byte[] keyBytes, byte[] iv) => AddKeyStream(plainBytes, keyBytes, iv);

    public static byte[] Decrypt(byte[] cipherBytes, byte[] keyBytes, byte[] iv) => AddKeyStream(cipherBytes, keyBytes, iv);

    public static byte[] GenerateIv(int length) => GenerateRandom(length);

    public static byte[] GenerateRandom(int length) => RandomNumberGenerator.GetBytes(length);

    /// <summary>Counter mode adds the same key stream in both directions.</summary>
    static byte[] AddKeyStream(byte[] input, byte[] keyBytes, byte[] iv)
    {
        if (iv.Length != BlockSize) throw new CryptographicException($"the initialisation vector has {iv.Length} bytes instead of {BlockSize}");
        // Rounds up to whole blocks: 17 bytes of input need 32 bytes of stream, 16 need 16, and
        // empty input needs none.
        var stream = new byte[(input.Length + BlockSize - 1) / BlockSize * BlockSize];
        var counter = BinaryPrimitives.ReadUInt128BigEndian(iv);
        // Each block holds the vector plus its block number as a big-endian 128-bit number. Both
        // sides must count the same way, or everything after the first block decrypts wrongly.
        for (var block = 0; block < stream.Length; block += BlockSize)
            BinaryPrimitives.WriteUInt128BigEndian(stream.AsSpan(block), counter++);
        using var aes = Aes.Create();
        aes.Key = SHA256.HashData(keyBytes);
        // ECB is applied to the counters, not to the message, and turns them into the key stream
        // in place. No padding is needed, as the buffer holds whole blocks.
        aes.EncryptEcb(stream, stream, PaddingMode.None);

        var output = new byte[input.Length];
        // Stops at the input's length and leaves the rest of the last block unused, so the output
        // is as long as the input.
        for (var i = 0; i < output.Length; i++) output[i] = (byte)(input[i] ^ stream[i]);
        return output;
    }
}
