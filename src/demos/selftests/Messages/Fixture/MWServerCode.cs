/*
 * Names the values of a plain int field, so comparing them needs a cast.
 */
namespace KXProtoBuf.Fixture;

/// <summary>What <see cref="MWServerMsgBase.Code"/> says.</summary>
public enum MWServerCode
{
    OK = 0,
    ERROR = 1001,
    NET_ERROR = 1002,
    UNKNOW_ERROR = 1003,
    NEED_TOKENLOGIN = 1004,
    WRONG_PASSWORD = 1005,
    NO_USER = 1006,
    DUPLICATE_NAME = 1007,
}
