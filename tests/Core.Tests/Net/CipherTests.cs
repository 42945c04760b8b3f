/*
 * Checks the two ciphers of the connection and the reading of their keys from settings. Blowfish
 * is held against known vectors; LoginCrypt adds padding and a checksum to it; GameCrypt is a
 * running cipher whose key changes with the number of bytes passed. Both crypt classes keep state,
 * so the order of calls matters: LoginCrypt treats its first incoming packet differently, and the
 * two ends of a GameCrypt pair must handle the same bodies in the same order.
 */
using System.Buffers.Binary;
using Zq.Net;
using Zq.Net.Crypto;

namespace Zq.Core.Tests.Net;

public class CipherTests
{
    [Theory]
    [InlineData("0000000000000000", "0000000000000000", "4EF997456198DD78")]
    [InlineData("FFFFFFFFFFFFFFFF", "FFFFFFFFFFFFFFFF", "51866FD5B85ECB8A")]
    [InlineData("0123456789ABCDEF", "1111111111111111", "61F9C3802281B096")]
    [InlineData("FEDCBA9876543210", "0123456789ABCDEF", "0ACEAB0FC6A0A28D")]
    public void BlowfishMatchesThePublishedVectorsWithItsHalvesReversed(string key, string plain, string cipher)
    {
        var blowfish = new Blowfish(Convert.FromHexString(key));
        var block = HalvesReversed(plain);
        // Works in place, so the same array goes on to the decryption below.
        blowfish.EncryptBlock(block);
        Assert.Equal(HalvesReversed(cipher), block);
        blowfish.DecryptBlock(block);
        Assert.Equal(HalvesReversed(plain), block);
    }

    /// <summary>
    /// The vectors are written with the high byte of each 32-bit half first, while this cipher
    /// takes the low byte first. Only the data is turned round, not the key.
    /// </summary>
    private static byte[] HalvesReversed(string hex)
    {
        var bytes = Convert.FromHexString(hex);
        bytes.AsSpan(0, 4).Reverse();
        bytes.AsSpan(4, 4).Reverse();
        return bytes;
    }

    [Fact]
    public void AWrongKeyInTheSettingsIsReportedAndLeftOut()
    {
        var (login, game, log) = (Deployment.LoginKey, Deployment.GameKey, new List<string>());
        // Four digits are too few, so the login key stays as it was and a line is logged. The game
        // key passed in is the one already set, so the process-wide keys are unchanged for other
        // tests.
        Deployment.Read(new Dictionary<string, string> { ["loginkey"] = "1234", ["gamekey"] = Convert.ToHexString(game) }, log.Add);
        Assert.Equal((login, game), (Deployment.LoginKey, Deployment.GameKey.SequenceEqual(game) ? game : null));
        Assert.Equal("测试设定 loginkey：要 32 位十六进制数字", Assert.Single(log));
    }

    [Fact]
    public void LoginPacketsArePaddedAndChecked()
    {
        var key = new byte[16];
        var crypt = new LoginCrypt();
        crypt.SetSessionKey(key);
        crypt.Decrypt(new byte[8]); // the first packet of a connection carries no checksum
        // Four bytes of checksum are added and the sum is rounded up to 8: 1 + 4 and 4 + 4 give 8,
        // 5 + 4 gives 16.
        Assert.Equal([8, 8, 16], new[] { 1, 4, 5 }.Select(n => crypt.Encrypt(new byte[n]).Length));
        // The padding and the checksum stay in the decrypted body. With a single word of content,
        // the checksum equals that word, hence the second 7.
        Assert.Equal([7, 0, 0, 0, 7, 0, 0, 0], crypt.Decrypt(crypt.Encrypt([7])));

        var forged = crypt.Encrypt([7]);
        // One changed bit garbles its whole block on decryption, so content and checksum no longer
        // agree.
        forged[0] ^= 1;
        Assert.Equal("登录包校验和不对", Assert.Throws<FormatException>(() => crypt.Decrypt(forged)).Message);
        Assert.Equal("登录包长度不是 8 的倍数", Assert.Throws<FormatException>(() => crypt.Decrypt(new byte[12])).Message);
    }

    [Fact]
    public void GameCipherIsItsOwnMirrorAndCountsBytes()
    {
        var (client, server) = (new GameCrypt(), new GameCrypt());
        var early = new byte[] { 1, 2, 3 };
        // Before Enable is called, bodies pass through unchanged.
        client.Encrypt(early);
        Assert.Equal([1, 2, 3], early);

        Assert.Equal("KeyPacket 钥匙不足 8 字节", Assert.Throws<ArgumentException>(() => client.Enable(new byte[7])).Message);
        // Only the first eight bytes count: the ninth is given to one side alone, and both still
        // understand each other.
        client.Enable([1, 2, 3, 4, 5, 6, 7, 8, 9]);
        server.Enable([1, 2, 3, 4, 5, 6, 7, 8]);
        // An empty body must not move the counter, and the longer ones carry into its second and
        // third bytes.
        foreach (var length in new[] { 5, 0, 17, 300, 70000 })
        {
            var plain = Enumerable.Range(0, length).Select(i => (byte)(i * 7)).ToArray();
            var body = plain.ToArray();
            client.Encrypt(body);
            if (length > 0) Assert.NotEqual(plain, body);
            server.Decrypt(body);
            Assert.Equal(plain, body);
        }

        // The first byte of a body of zeros shows key byte 0; the ninth, unchained, the counter's lowest byte.
        var counter = BinaryPrimitives.ReadUInt32LittleEndian(GameCrypt.Tail) + 5 + 17 + 300 + 70000;
        var zeros = new byte[16];
        client.Encrypt(zeros);
        // Each output byte is also mixed with the one before it. Over zeros, combining two
        // neighbours by XOR therefore leaves the bare key byte; positions 8 to 11 hold the counter
        // and 12 the fifth byte of the tail.
        Assert.Equal((byte)counter, (byte)(zeros[8] ^ zeros[7]));
        Assert.Equal((byte)(counter >> 24), (byte)(zeros[11] ^ zeros[10]));
        Assert.Equal(GameCrypt.Tail[4], (byte)(zeros[12] ^ zeros[11]));
    }
}
