/*
 * Numbers the answers as plain ints: 0 is success, failures start at 1001. Constants are copied
 * into the code that uses them, so a changed value needs all users rebuilt.
 */
namespace RV58.Server.Shared;

/// <summary>What hosts answer.</summary>
public static class ServerCode
{
    public const int OK = 0;
    public const int ERROR = 1001;
    public const int NET_ERROR = 1002;
    public const int UNKNOW_ERROR = 1003;
    public const int NEED_TOKENLOGIN = 1004;
    public const int WRONG_PASSWORD = 1005;
    public const int NO_USER = 1006;
    public const int DUPLICATE_NAME = 1007;
    public const int NO_GM = 1008;
    public const int INVALID_TOKEN = 1009;
    public const int LIMIT_REGISTER = 1010;
    public const int REPETION = 2001;
    public const int NUll_USERNAME = 2002;
}
