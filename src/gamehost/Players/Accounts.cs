using System.Security.Cryptography;
using System.Text;

namespace GameHost.Players;

/// <summary>Who may log in. Neither passwords nor tokens can be read in the file.</summary>
public sealed class Accounts(HostDatabase database)
{
    private const int Rounds = 100_000;

    /// <returns>The new account, or null when the name is taken.</returns>
    public (int Uid, string Token)? Register(string name, string password)
    {
        if (database.Value<long>("SELECT COUNT(*) FROM account WHERE name = $name", name) > 0)
            return null;
        var salt = RandomNumberGenerator.GetBytes(16);
        database.Execute("INSERT INTO account (name, password) VALUES ($name, $password)", name,
            $"{Convert.ToHexString(salt)}:{Hash(password, salt)}");
        var uid = (int)database.Value<long>("SELECT last_insert_rowid()");
        return (uid, NewToken(uid));
    }

    /// <returns>No uid when nobody has this name; no token when the password is wrong.</returns>
    public (int? Uid, string? Token) Login(string name, string password)
    {
        if (database.Value<string>("SELECT password FROM account WHERE name = $name", name) is not { } kept)
            return default;
        var uid = (int)database.Value<long>("SELECT uid FROM account WHERE name = $name", name);
        return (uid, IsRight(password, kept) ? NewToken(uid) : null);
    }

    public (int Uid, string Name)? OfToken(string token) => database.Rows<(int, string)?>(
        "SELECT uid, name FROM account WHERE token = $token", row => (row.GetInt32(0), row.GetString(1)), Digest(token)).FirstOrDefault();

    private string NewToken(int uid)
    {
        var token = RandomToken();
        database.Execute("UPDATE account SET token = $token WHERE uid = $uid", Digest(token), uid);
        return token;
    }

    internal static string RandomToken() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(24));

    private static bool IsRight(string password, string kept)
    {
        var parts = kept.Split(':');
        return CryptographicOperations.FixedTimeEquals(
            Encoding.ASCII.GetBytes(parts[1]), Encoding.ASCII.GetBytes(Hash(password, Convert.FromHexString(parts[0]))));
    }

    private static string Hash(string password, byte[] salt) =>
        Convert.ToHexString(Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, 32));

    /// <summary>A random token needs no slow hash.</summary>
    private static string Digest(string token) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(token)));
}
