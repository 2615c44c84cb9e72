/*
 * Reports a running program to the ID service, which sends no answer.
 */
namespace KXFrameWork.Basalt.Support.IDService;

[PlatformRoute("/AppHostHeartBeat", SignedIn = true)]
public class AppHostHeartBeat : AppHostBasic, IReturnVoid
{
    public int ExpireMS { get; set; }
}
