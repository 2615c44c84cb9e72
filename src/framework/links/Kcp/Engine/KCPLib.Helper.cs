namespace KXFrameWork.Net;

partial class KCPLib
{
    /// <summary>Does one of the engine's jobs.</summary>
    private abstract class Helper(KCPLib context)
    {
        protected readonly KCPLib Context = context;
    }
}
