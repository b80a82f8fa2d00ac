using System.Text;
using SharedOutGame.Common;

namespace LocalBackendTests;

public sealed class TextEncryptorTests
{
    const string Words = "The courier rides over the bridge at night.";

    [Fact]
    public void The_counter_goes_on_past_its_end_as_other_programs_have_it()
    {
        var iv = Enumerable.Repeat((byte)0xff, 16).ToArray();
        // openssl enc -aes-256-ctr
        Assert.Equal("qazT0TBrN70CnNOdDR3hixc53lI1mC7gScB9XoI5M70tPOAZ07FnNRKK7g==",
            Convert.ToBase64String(AesCtrCipher.Encrypt(Encoding.UTF8.GetBytes(Words), "lantern"u8.ToArray(), iv)));
    }

    [Fact]
    public void A_text_never_looks_the_same_twice_and_comes_back_with_its_password()
    {
        var encryptor = new TextEncryptor(16, "lantern");
        var (first, second) = (encryptor.Encrypt(Words), encryptor.Encrypt(Words));
        Assert.NotEqual(first, second);
        var bytes = Convert.FromBase64String(first);
        Assert.Equal(Words, Encoding.UTF8.GetString(AesCtrCipher.Decrypt(bytes[16..], "lantern"u8.ToArray(), bytes[..16])));
        Assert.Equal("", encryptor.Encrypt(""));
    }
}
