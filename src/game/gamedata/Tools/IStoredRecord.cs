namespace RV58.Server.Shared;

/// <summary>
/// A record that the game host keeps. Its attributes say what a database would have to know of each member; the host holds texts to
/// their longest, and sets the times, which are universal ones.
/// </summary>
public interface IStoredRecord
{
    /// <summary>As a default value: the time at which the record is stored.</summary>
    public const string Now = "{SYSTEM_UTC}";

    // Definitions of columns.
    public const string Time = "TIMESTAMP", Created = Time + " DEFAULT CURRENT_TIMESTAMP", Updated = Created + " ON UPDATE CURRENT_TIMESTAMP";

    DateTime CreateAt { get; set; }
    DateTime UpdateAt { get; set; }
}

/// <summary>What a stored record has there when nothing else is said. On the way to others nothing is left out for it.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ColumnDefaultAttribute(object value) : Attribute
{
    public object Value { get; } = value;
}

/// <summary>Stored records are looked up by this member, or on a class by these together.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Property, AllowMultiple = true)]
public sealed class IndexAttribute(params string[] members) : Attribute
{
    public IReadOnlyList<string> Members { get; } = members;
}
