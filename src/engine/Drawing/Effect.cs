namespace Engine;

/// <summary>How a texture's colour and the vertex's become a pixel.</summary>
public enum Effect
{
    /// <summary>Texture times vertex colour.</summary>
    Multiply,
    /// <summary>The vertex colour in the shape of the texture: whitened figures, silhouettes.</summary>
    Silhouette,
    /// <summary>Texture times vertex colour, without its colours.</summary>
    Gray,
}
