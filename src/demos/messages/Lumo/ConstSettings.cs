/*
 * Holds the limits that bullets, players and the room go by. Constants are compiled into the
 * assemblies that use them, so after a change both sides must be rebuilt.
 */
namespace KXFrameWork.Demo.Lumo.SharedData;

/// <summary>The rules that the room and its players share.</summary>
public static class ConstSettings
{
    public const string ROOM_LOGIC_KEY = "Lumo-V0.0.1";
    public const string DefaultName = "Player";

    /// <summary>Milliseconds.</summary>
    public const int MinFireInterval = 50;
    public const int RoundTime = 60000;
    public const int DelaySimulate = 0;

    /// <summary>Seconds.</summary>
    public const int HeartBeatIntervalSeconds = 10;
    public const int DropIfNotAliveTime = 3;
    public const float DataSubmitTime = 0.02f;

    /// <summary>
    /// BulletInstance.IsOutOfMap counts the limits themselves as inside.
    /// </summary>
    public const float MaxX = 1000;
    public const float MaxY = 1000;
    public const float MinX = -1000;
    public const float MinY = -1000;
    public const int BulletSpeed = 10;
    /// <summary>
    /// Exclusive: IsHit wants a smaller distance.
    /// </summary>
    public const int HitDetectRange = 45;
    public const float MoveSpeed = 1.5f;
    /// <summary>
    /// Each new GamePlayer starts with this.
    /// </summary>
    public const int DefaultHp = 100;

    public const bool DisableConsolePanelInRuntime = false;
    public const int InfoMaxLines = 6;
}
