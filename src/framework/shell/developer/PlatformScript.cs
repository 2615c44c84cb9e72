namespace KXFrameWork.Common;

/// <summary>Gets the messages of the device's system, in the order in which it sent them.</summary>
[Engine.OwnContent]
public sealed class PlatformScript : Engine.Component
{
    public const int PLATFORM_MSG_BATTERYCHANGED = 1, PLATFORM_MSG_NETWORKCHANGED = 2, PLATFORM_MSG_CAL_PHYSCREEN = 6;

    private readonly Queue<PlatformMsg> msgQueue = [];

    public readonly record struct PlatformMsg(
        int iMsgId, int iParam1, int iParam2, int iParam3, string? strParam1, string? strParam2, string? strParam3);

    /// <summary>Each with the next frame.</summary>
    public event Action<PlatformMsg>? Received;

    /// <param name="param">A message as a JSON object, with the names of its members.</param>
    public void OnMessage(string param) => msgQueue.Enqueue(KXJsonFacade.FromJson<PlatformMsg>(param));

    protected override void OnUpdate()
    {
        while (msgQueue.TryDequeue(out var next))
            Received?.Invoke(next);
    }
}

public static class PlatformMsgManagerHolder
{
    /// <summary>Set by whoever makes it.</summary>
    public static IPlatformMsgManager? Instance { get; set; }
}
