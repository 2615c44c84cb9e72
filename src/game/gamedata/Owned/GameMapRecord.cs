/*
 * Saves one map as its key, its string flags and the transforms of its things. The attributes
 * split the right to write: key and flags ask for full control, whereas transforms are open, both
 * the dictionary and the values in it.
 */
namespace RV58.Server.Shared;

/// <summary>A map as the player left it.</summary>
public sealed class GameMapRecord(SPojoDomain domain) : SaveablePojo(domain)
{
    [SPojoNeedFullControlToWrite]
    public string MapKey { get => Get(nameof(MapKey), ""); set => Save(nameof(MapKey), value); }

    [SPojoNeedFullControlToWrite]
    public SaveableStrDictionary Flags { get => GetPojoAutoCreate<SaveableStrDictionary>(nameof(Flags)); set => SavePojo(nameof(Flags), value); }

    [SPojoFreeWrite]
    public SaveableBeanDictionary<SavableTransformPojo> Transforms { get => GetPojoAutoCreate<SaveableBeanDictionary<SavableTransformPojo>>(nameof(Transforms)); set => SavePojo(nameof(Transforms), value); }
}

/// <summary>Where a thing of a map stands.</summary>
[SPojoFreeWrite]
public sealed class SavableTransformPojo(SPojoDomain domain) : SaveablePojo(domain)
{
    [SPojoFreeWrite]
    public Vector3 WorldPos { get => GetUD<Vector3>(nameof(WorldPos)); set => SaveUD(nameof(WorldPos), value); }

    /// <summary>
    /// Reads as Identity, meaning not turned, when nothing is saved; a quaternion of zeros would
    /// not be a rotation.
    /// </summary>
    [SPojoFreeWrite]
    public Quaternion Rotation { get => GetUD(nameof(Rotation), Quaternion.Identity); set => SaveUD(nameof(Rotation), value); }
}
