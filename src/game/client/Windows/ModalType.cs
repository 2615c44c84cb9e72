namespace QinglanValley;

/// <summary>What lies behind a window. With a close, that is a dark screen, and a click on it closes the window.</summary>
public enum ModalType
{
    NormalType,
    TransparentType,
    NormalHaveClose,
    TransparentHaveClose,
    NoneType,
}
