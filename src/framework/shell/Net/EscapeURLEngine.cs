namespace KXFrameWork.Common;

public sealed class EscapeURLEngine : SingletonI<EscapeURLEngine, IEscapeURL>, IEscapeURL
{
    public string Escape(string text) => Uri.EscapeDataString(text);
}
