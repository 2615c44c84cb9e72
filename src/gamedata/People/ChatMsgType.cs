/*
 * Tells chat messages apart by kind; numbers start at 1, so 0 is none.
 */
namespace RV58.Server.Shared;

public enum ChatMsgType
{
    Friend = 1,
    World = 2,
    System = 3,
}
