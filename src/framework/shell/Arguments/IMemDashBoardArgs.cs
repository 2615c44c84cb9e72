namespace KXFrameWork.Interface.IOC;

public interface IMemDashBoardArgs
{
    /// <summary>Developers see on the screen what memory is in use.</summary>
    bool ShowMemDashBoard { get; }
}
