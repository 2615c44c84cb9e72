/*
 * Request without parameters that is answered with a KCPDBInfo.
 */
namespace KXFrameWork.Basalt;

[PlatformRoute("/KCPDb")]
public sealed class GetKCPDbInfo : IReturn<KCPDBInfo>;
