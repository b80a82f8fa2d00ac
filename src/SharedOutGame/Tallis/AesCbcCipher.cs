using System.Security.Cryptography;

namespace SharedOutGame.Tallis;

public static class AesCbcCipher
{
    public static byte[] Encrypt(byte[] data, byte[] key, byte[] iv, int blockSizeFactor) =>
        Create(key, blockSizeFactor).EncryptCbc(data, iv);
    public static byte[] Decrypt(byte[] data, byte[] key, byte[] iv, int blockSizeFactor) =>
        Create(key, blockSizeFactor).DecryptCbc(data, iv);

    /// <param name="blockSizeFactor">In units of 16 bits; only 8 is a size that the cipher has.</param>
    static Aes Create(byte[] key, int blockSizeFactor)
    {
        var aes = Aes.Create();
        aes.BlockSize = blockSizeFactor * 16;
        aes.Key = key;
        return aes;
    }
}
