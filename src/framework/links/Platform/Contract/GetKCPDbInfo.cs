/*
 * Asks how the storing of link summaries is doing; KCPDBInfo answers.
 */
namespace KXFrameWork.Basalt.Support;

[PlatformRoute("/KCPDb")]
public sealed class GetKCPDbInfo : IReturn<KCPDBInfo>;
