/*
 * Answers ForeignAuthByUserSecret with AuthInfoEasy's members and the outcome, so check Success
 * first.
 */
namespace KXFrameWork.Basalt.Support.IDService;

public sealed class ForeignAuthResponse : AuthInfoEasy
{
    public bool Success { get; set; }

    /// <summary>Why not.</summary>
    public string? Message { get; set; }
}
