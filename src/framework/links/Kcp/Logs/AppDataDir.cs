/*
 * Tells logged messages sent from those received; dumps store these numbers as one byte, so
 * renumbering misreads older logs.
 */
namespace KXFrameWork.Net;

public enum AppDataDir
{
    NONE = 0,
    SEND = 1,
    RECV = 2,
}
