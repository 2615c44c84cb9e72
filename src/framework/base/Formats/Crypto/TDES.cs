using System.Security.Cryptography;
using System.Text;

namespace MLib;

/// <summary>
/// The cipher of the framework's files and packets: TripleDES, each message by itself, the key made from a text. It is
/// here to read and write these formats, not for new secrets.
/// </summary>
public sealed partial class TDES
{
    /// <summary>Has the program's own key, as soon as there is one.</summary>
    public static readonly TDES LocalInstance = new(static () => Solo<IHasTDESLocalKey>.One?.Key);
    public static TDES I => LocalInstance;

    private const int BlockSize = 8;

    private readonly Func<string?>? findKey;
    private string? keyText;
    private volatile TripleDES? provider;

    public TDES() { }
    private TDES(Func<string?> findKey) => this.findKey = findKey;

    public static TDES Create(string key)
    {
        var tdes = new TDES();
        tdes.Init(key);
        return tdes;
    }

    /// <summary>Not while others use the cipher.</summary>
    public void Init(string key)
    {
        if (keyText is not null && keyText != key)
            Mini.Warn("TDes密钥变更");
        // Two keys: the third round has the first one again.
        var digest = MD5.HashData(Encoding.UTF8.GetBytes(key));
        var keyed = TripleDES.Create();
        keyed.Mode = CipherMode.ECB;
        keyed.Key = [.. digest, .. digest.AsSpan(0, BlockSize)];
        keyText = key;
        provider = keyed;
    }

    public void InitIfNot(string key)
    {
        if (keyText is null)
            Init(key);
    }

    public byte[] Encrypt(byte[] data) => Encrypt(data, 0, data.Length);
    public byte[] Encrypt(byte[] data, int offset, int length) => Provider().EncryptEcb(data.AsSpan(offset, length), PaddingMode.PKCS7);

    public byte[] Decrypt(byte[] message, int offset = 0) => Decrypt(message.AsSpan(offset));
    public byte[] Decrypt(byte[] message, int offset, int length) => Decrypt(message.AsSpan(offset, length));
    private byte[] Decrypt(ReadOnlySpan<byte> message) => Provider().DecryptEcb(message, PaddingMode.PKCS7);

    private TripleDES Provider(string name = "TDESG")
    {
        if (provider is null && findKey?.Invoke() is { } key)
            Init(key);
        Mini.ThrowNullIf(provider, "程序编写错误：{0} has not been inited!", name);
        return provider;
    }
}
