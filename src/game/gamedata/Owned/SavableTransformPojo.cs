/*
 * Saves position and rotation as two freely writable values, where a rotation that was never saved
 * reads as Identity, that is, not turned.
 */
namespace RV58.Server.Shared;

/// <summary>Where a thing of a map stands.</summary>
[SPojoFreeWrite]
public sealed class SavableTransformPojo(SPojoDomain domain) : SaveablePojo(domain)
{
    [SPojoFreeWrite]
    public Vector3 WorldPos { get => GetUD<Vector3>(nameof(WorldPos)); set => SaveUD(nameof(WorldPos), value); }

    [SPojoFreeWrite]
    public Quaternion Rotation { get => GetUD(nameof(Rotation), Quaternion.Identity); set => SaveUD(nameof(Rotation), value); }
}
