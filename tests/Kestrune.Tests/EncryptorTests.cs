using Kestrune;

namespace KestruneTests;

public sealed class EncryptorTests
{
    [Fact]
    public void The_counter_wraps_around_after_its_largest_value()
    {
        byte[] iv = [.. Enumerable.Repeat((byte)0xff, 15), 0xfe];

        var text = Aes256CtrEncryptor.Encrypt("The quick brown fox jumps over it"u8.ToArray(), "key"u8.ToArray(), iv);

        Assert.Equal("wY10zHWYCN9PVxeVEqBu74TOfiTH0KeFi/ja1s3Fm2rX", Convert.ToBase64String(text));   // made with OpenSSL
    }

    [Theory]
    [InlineData("12345")]
    [InlineData("token,ふみか,a text that is longer than one block")]
    public void A_text_can_be_decrypted_and_is_never_encrypted_the_same_way_twice(string text)
    {
        var cipher = new Encryptor(16, "pass");
        var first = cipher.Encrypt(text);

        Assert.NotEqual(first, cipher.Encrypt(text));
        Assert.Equal(text, cipher.Decrypt(first));
        Assert.NotEqual(text, new Encryptor(16, "other").Decrypt(first));
        Assert.Equal(16 + System.Text.Encoding.UTF8.GetByteCount(text), Convert.FromBase64String(first).Length);
    }

    [Fact]
    public void Empty_texts_pass_through_and_broken_ones_fail()
    {
        var cipher = new Encryptor(16, "pass");

        Assert.Equal("", cipher.Encrypt(""));
        Assert.Null(cipher.Decrypt(null));
        Assert.ThrowsAny<Exception>(() => cipher.Decrypt("AAAA"));
        Assert.ThrowsAny<Exception>(() => cipher.Decrypt("no base64!"));
    }
}
