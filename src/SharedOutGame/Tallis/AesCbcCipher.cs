/*
 * Encrypts and decrypts byte arrays with AES in CBC mode and PKCS7 padding, the default of
 * EncryptCbc and DecryptCbc.
 */
using System.Security.Cryptography;

namespace SharedOutGame.Tallis;

public static class AesCbcCipher
{
    /// <summary>
    /// Padding always adds bytes: 16 bytes of data give 32.
    /// </summary>
    public static byte[] Encrypt(byte[] data, byte[] key, byte[] iv, int blockSizeFactor) =>
        Create(key, blockSizeFactor).EncryptCbc(data, iv);
    public static byte[] Decrypt(byte[] data, byte[] key, byte[] iv, int blockSizeFactor) =>
        Create(key, blockSizeFactor).DecryptCbc(data, iv);

    /// <param name="blockSizeFactor">The block size in units of 16 bits. AES only supports 8.</param>
    static Aes Create(byte[] key, int blockSizeFactor)
    {
        var aes = Aes.Create();
        // 8 * 16 = 128 bits; the setter throws for other sizes.
        aes.BlockSize = blockSizeFactor * 16;
        aes.Key = key;
        return aes;
    }
}
