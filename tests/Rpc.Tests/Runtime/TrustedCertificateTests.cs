using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Rpc.Tests.Runtime;

public sealed class TrustedCertificateTests
{
    [Fact]
    public void Only_listed_certificates_pass_that_the_system_refuses()
    {
        using var key = ECDsa.Create();
        using var certificate = new CertificateRequest("CN=dev", key, HashAlgorithmName.SHA256)
            .CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
        var print = certificate.GetCertHashString(HashAlgorithmName.SHA256);
        const SslPolicyErrors refused = SslPolicyErrors.RemoteCertificateChainErrors;

        Assert.True(TrustedCertificates.Accepts(new HashSet<string> { print }, certificate, refused));
        Assert.False(TrustedCertificates.Accepts(new HashSet<string> { new('0', 64) }, certificate, refused));
        Assert.False(TrustedCertificates.Accepts(new HashSet<string> { print }, null, SslPolicyErrors.RemoteCertificateNotAvailable));
        Assert.True(TrustedCertificates.Accepts(new HashSet<string>(), certificate, SslPolicyErrors.None));
    }
}
