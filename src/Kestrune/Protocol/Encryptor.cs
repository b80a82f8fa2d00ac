/*
 * Turns single texts into self-contained Base64 values and back. Encrypt puts a random vector in
 * front of the cipher bytes, and Decrypt cuts it off again by length, so both sides must agree on
 * ivLength and the key.
 */
using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;

namespace Kestrune;

/// <summary>Encrypts single values: a new initialisation vector and the encrypted text, together in Base64.</summary>
public sealed class Encryptor(int ivLength, string serverKey)
{
    readonly byte[] _key = Encoding.UTF8.GetBytes(serverKey);

    [return: NotNullIfNotNull(nameof(plainText))]
    public string? Encrypt(string? plainText)
    {
        // Null and empty texts are returned as they are, and Decrypt mirrors this.
        if (string.IsNullOrEmpty(plainText)) return plainText;
        // A new vector per value keeps equal texts from encrypting alike. The cipher accepts only
        // 16 bytes: a text of 5 ASCII characters then gives 21 bytes, or 28 Base64 characters.
        var iv = Aes256CtrEncryptor.GenerateIv(ivLength);
        return Convert.ToBase64String([.. iv, .. Aes256CtrEncryptor.Encrypt(Encoding.UTF8.GetBytes(plainText), _key, iv)]);
    }

    [return: NotNullIfNotNull(nameof(srcText))]
    public string? Decrypt(string? srcText)
    {
        if (string.IsNullOrEmpty(srcText)) return srcText;
        var bytes = Convert.FromBase64String(srcText);
        // Checked before slicing, so short input gives a clear error instead of a range error.
        // Exactly ivLength bytes are allowed and give an empty text.
        if (bytes.Length < ivLength) throw new CryptographicException("the encrypted text is shorter than its initialisation vector");
        return Encoding.UTF8.GetString(Aes256CtrEncryptor.Decrypt(bytes[ivLength..], _key, bytes[..ivLength]));
    }
}
