/*
 * Moves a bullet by one step per Update and tests it against the map and the players. A hit needs
 * a distance below 45, so offsets of 27 and 36, exactly 45 apart, miss.
 */
namespace KXFrameWork.Demo.Lumo.SharedData;

[ProtoContract]
public sealed class BulletInstance
{
    private static int made;

    /// <summary>
    /// Atomic, so bullets made on different threads get different numbers, from 0 up.
    /// </summary>
    [ProtoMember(1)] public int id = Interlocked.Increment(ref made) - 1;
    [ProtoMember(2)] public string? ownerName;
    [ProtoMember(3)] public float dx;
    [ProtoMember(4)] public float dy;
    [ProtoMember(5)] public float x;
    [ProtoMember(6)] public float y;

    /// <summary>
    /// Keeps the id, as no initializer runs for the copy.
    /// </summary>
    public BulletInstance Clone() => (BulletInstance)MemberwiseClone();

    public void Update()
    {
        x += dx;
        y += dy;
    }

    /// <summary>
    /// The edge belongs to the map: x = 1000 is inside.
    /// </summary>
    public bool IsOutOfMap() =>
        x < ConstSettings.MinX || x > ConstSettings.MaxX || y < ConstSettings.MinY || y > ConstSettings.MaxY;

    /// <summary>Nobody hits himself.</summary>
    public bool IsHit(GamePlayer player) =>
        ownerName != player.Name && float.Hypot(x - player.x, y - player.y) < ConstSettings.HitDetectRange;
}
