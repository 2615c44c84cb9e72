using System.Net.Security;
using System.Security.Cryptography.X509Certificates;

namespace KXFrameWork.Common;

/// <summary>
/// Certificates of development servers that the system doesn't know. The setting "TrustedCertificates" lists their SHA-256
/// prints, with commas; without it the system alone decides.
/// </summary>
public static class TrustedCertificates
{
    private static readonly Lazy<HashSet<string>> prints = new(static () =>
        [.. AppConfigLoader.SafeLoadAppConfig("TrustedCertificates", "").Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(static print => print.Replace(":", "", StringComparison.Ordinal).ToUpperInvariant())]);

    internal static void Apply(SocketsHttpHandler handler)
    {
        if (prints.Value.Count > 0)
            handler.SslOptions.RemoteCertificateValidationCallback = (_, certificate, _, errors) => Accepts(prints.Value, certificate, errors);
    }

    internal static bool Accepts(IReadOnlySet<string> prints, X509Certificate? certificate, SslPolicyErrors errors) =>
        errors == SslPolicyErrors.None
        || (certificate is not null && prints.Contains(certificate.GetCertHashString(System.Security.Cryptography.HashAlgorithmName.SHA256)));
}
