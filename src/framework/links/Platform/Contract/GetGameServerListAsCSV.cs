/*
 * A request that is itself a list of servers.
 */
namespace KXFrameWork.Basalt.Support.IDService;

[PlatformRoute("/GetGameServerListAsCSV")]
public sealed class GetGameServerListAsCSV : List<GameServerBasic>, IReturn<GameServerBasic>
{
    public GetGameServerListAsCSV() { }
    /// <summary>
    /// Copies the elements, so later changes to the source don't show here.
    /// </summary>
    public GetGameServerListAsCSV(IEnumerable<GameServerBasic> servers) : base(servers) { }
}
