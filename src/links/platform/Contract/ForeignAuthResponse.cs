/*
 * Adds an outcome and its reason to what AuthInfoEasy holds.
 */
namespace KXFrameWork.Basalt;

public sealed class ForeignAuthResponse : AuthInfoEasy
{
    public bool Success { get; set; }

    /// <summary>Why not.</summary>
    public string? Message { get; set; }
}
