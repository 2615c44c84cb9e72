namespace KXFrameWork.Net;

/// <summary>Gets one whole message. Its bytes belong to the link and are valid only during the call.</summary>
public delegate void RecvDataHandler(IPlayerLink playerLink, byte[] data, int offset, int size);
