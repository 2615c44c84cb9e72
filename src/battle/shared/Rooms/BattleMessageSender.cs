namespace K7.BattleSystem.ServerShared;

/// <summary>What is asked of a battle, from any thread.</summary>
public sealed class BattleMessageSender
{
    private SwitchQueue<DataPackage> packages = new();

    /// <summary>Begins with nothing asked.</summary>
    public void Init() => packages = new();

    public void SendMessage(int action, int tid, int uid, string? data) =>
        packages.Enqueue(new() { action = (short)action, tid = tid, uid = uid, data = data }, false);

    public SwitchQueue<DataPackage> GetMessageQueue() => packages;

    public void Clear() => packages.Dispose();
}
