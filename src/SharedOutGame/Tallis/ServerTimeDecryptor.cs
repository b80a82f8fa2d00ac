using System.Text;

namespace SharedOutGame.Tallis;

public sealed class ServerTimeDecryptor(ServerTimeApiSettings settings)
{
    const int KeySize = 32, IvSize = 16;

    public string Decrypt(string text)
    {
        if (text.Length == 0 || settings.KeyHex.Length == 0 || settings.IvHex.Length == 0 || settings.BlockSizeFactor == 0) return text;
        var plain = AesCbcCipher.Decrypt(
            Convert.FromBase64String(text), Bytes(settings.KeyHex, KeySize), Bytes(settings.IvHex, IvSize), settings.BlockSizeFactor);
        return Encoding.UTF8.GetString(plain);
    }

    /// <summary>Short keys are filled up with zeros.</summary>
    static byte[] Bytes(string hex, int size)
    {
        var bytes = new byte[size];
        Convert.FromHexString(hex).CopyTo(bytes, 0);
        return bytes;
    }
}
