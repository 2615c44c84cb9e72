/*
 * Saves one card's state, with a general level and levels for single options.
 */
namespace RV58.Server.Shared.RpgSystem;

public sealed class RpgCardInstance : SaveablePojo
{
    public string Key { get => Get(nameof(Key), ""); set => Save(nameof(Key), value); }
    public int Level { get => Get(nameof(Level), 0); set => Save(nameof(Level), value); }

    /// <summary>Levels that count for one option of a choice.</summary>
    public SaveableIntDictionary Levels { get => GetPojoAutoCreate<SaveableIntDictionary>(nameof(Levels)); set => SavePojo(nameof(Levels), value); }
    public float Hurt { get => Get(nameof(Hurt), 0f); set => Save(nameof(Hurt), value); }

    /// <summary>
    /// An option without an entry falls back to Level: with Level 3 and only "a" stored as 5, "a"
    /// gives 5 and "b" gives 3.
    /// </summary>
    public int GetLevel(string optionKey) => Levels.ValueOr(optionKey, Level);
}
