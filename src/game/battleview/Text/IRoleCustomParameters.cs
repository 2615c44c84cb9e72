namespace Scripts.GUI;

/// <summary>A journey that changes what roles are able to do.</summary>
public interface IRoleCustomParameters
{
    /// <summary>For a role's key, texts such as "shield_rate#0.5": by how much one of its variables grows.</summary>
    IReadOnlyDictionary<string, List<string>> RoleCustomParameter { get; }
}
