/*
 * Answers a real-name check; Birthday is no nullable, so an unset one reads as DateTime.MinValue.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_RealNameAuth
{
    public RealNameAuthRetCode RetCode { get; set; }
    public RealNameUserType UserType { get; set; }
    public DateTime Birthday { get; set; }
}
