using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace SharedOutGame.Common;

/// <summary>AES-256 in counter mode, with a key made from a password. It hides data, but doesn't detect changes.</summary>
public static class AesCtrCipher
{
    const int BlockSize = 16;

    /// <param name="iv">The first counter: 16 bytes, never twice with the same password.</param>
    public static byte[] Encrypt(byte[] data, byte[] password, byte[] iv)
    {
        if (iv.Length != BlockSize) throw new ArgumentException($"{iv.Length} bytes instead of {BlockSize}", nameof(iv));
        using var aes = Aes.Create();
        aes.Key = SHA256.HashData(password);
        var counters = new byte[(data.Length + BlockSize - 1) / BlockSize * BlockSize];
        var counter = BinaryPrimitives.ReadUInt128BigEndian(iv);
        for (var at = 0; at < counters.Length; at += BlockSize) BinaryPrimitives.WriteUInt128BigEndian(counters.AsSpan(at), counter++);
        var mask = aes.EncryptEcb(counters, PaddingMode.None);
        return [.. data.Select((value, at) => (byte)(value ^ mask[at]))];
    }

    /// <summary>Restores the data. In counter mode, this is the same step as encrypting them.</summary>
    public static byte[] Decrypt(byte[] data, byte[] password, byte[] iv) => Encrypt(data, password, iv);

    public static byte[] RandomBytes(int count) => RandomNumberGenerator.GetBytes(count);
}

/// <summary>Encrypts texts with a password. Each result begins with a random first counter of its own.</summary>
public sealed class TextEncryptor(int ivLength, string password)
{
    readonly byte[] _password = Encoding.UTF8.GetBytes(password);

    public string Encrypt(string text)
    {
        if (string.IsNullOrEmpty(text)) return text;
        var iv = AesCtrCipher.RandomBytes(ivLength);
        return Convert.ToBase64String([.. iv, .. AesCtrCipher.Encrypt(Encoding.UTF8.GetBytes(text), _password, iv)]);
    }
}
