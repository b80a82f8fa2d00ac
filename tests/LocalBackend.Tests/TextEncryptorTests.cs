/*
 * Checks AES in counter mode against a known result of openssl, and that TextEncryptor puts a new
 * IV before each text.
 */
using System.Text;
using SharedOutGame.Common;

namespace LocalBackendTests;

public sealed class TextEncryptorTests
{
    const string Words = "The courier rides over the bridge at night.";

    [Fact]
    public void The_counter_wraps_around_as_in_other_programs()
    {
        // With all bits set, the counter overflows after the first block. The text has 43 bytes
        // and so needs three blocks, two of them after the wrap.
        var iv = Enumerable.Repeat((byte)0xff, 16).ToArray();
        // openssl enc -aes-256-ctr
        Assert.Equal("qazT0TBrN70CnNOdDR3hixc53lI1mC7gScB9XoI5M70tPOAZ07FnNRKK7g==",
            Convert.ToBase64String(AesCtrCipher.Encrypt(Encoding.UTF8.GetBytes(Words), "lantern"u8.ToArray(), iv)));
    }

    [Fact]
    public void A_text_is_encrypted_differently_each_time_and_can_be_decrypted()
    {
        var encryptor = new TextEncryptor(16, "lantern");
        var first = encryptor.Encrypt(Words);
        var second = encryptor.Encrypt(Words);
        Assert.NotEqual(first, second);
        var bytes = Convert.FromBase64String(first);
        // The first 16 bytes are the IV, the rest is the encrypted text.
        Assert.Equal(Words, Encoding.UTF8.GetString(AesCtrCipher.Decrypt(bytes[16..], "lantern"u8.ToArray(), bytes[..16])));
        Assert.Equal("", encryptor.Encrypt(""));
    }
}
