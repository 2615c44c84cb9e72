namespace KXFrameWork.Scut;

/// <summary>How a request ended. Negative codes are the client's, those from 10000 on the server's.</summary>
public enum ErrorCode
{
    Success = 0,
    ConnectError = -1,
    TimedoutError = -2,
    UserCanceled = -3,
    Client_FoundServerLogicError = -4,
    ClientServerMismatch = -5,
    SendError = -6,
    RecvError = -7,
    SendTimedout = -8,
    DecodeError = -9,
    ClientException = -10,

    /// <summary>The connection ended for another reason while the reply waited.</summary>
    PeerError = -11,

    Server_GeneralError = 10000,
    Server_NeedLogIn = 10001,
    KServer_KickedOut = 10002,
    Server_URLParamError = 10003,
    Server_ReplacedByNewLogin = 10004,
    Server_Maintain = 10005,
    Server_OpTimedout = 10006,
    Server_CheckRoleError = 10007,
    Server_RPCDefaultError = 10008,
    MW_CodeBug = 20001,
    MW_AppCodeBug = 20002,
    MW_TakeActionException = 20003,
    MW_GetUrlElementFalse = 20004,
    MW_TakeActionFalse = 20005,
    MW_DevErrorDemo = 20100,
}
