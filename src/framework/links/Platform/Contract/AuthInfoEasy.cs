/*
 * Holds a user's name, id and token after signing in.
 */
namespace KXFrameWork.Basalt.Support.IDService;

public class AuthInfoEasy
{
    public string? UserName { get; set; }
    public string? UserId { get; set; }
    public string? BearerToken { get; set; }
}
