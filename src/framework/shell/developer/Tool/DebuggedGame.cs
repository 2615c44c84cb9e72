using KXFrameWork.ConfigTable;

namespace KXFrameWork.Common;

/// <summary>The game on the device that <see cref="KXDebugContext"/> is joined to.</summary>
public sealed class DebuggedGame : IRunningGame
{
    public T Call<T>(string methodName, params object?[] args) => KXDebugContext.Call<T>(methodName, args!)!;
}
