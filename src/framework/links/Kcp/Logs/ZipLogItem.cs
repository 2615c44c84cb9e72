namespace KXFrameWork.Net;

/// <summary>The size of a message before and after a try to compress it.</summary>
public readonly record struct ZipLogItem(ushort Org, ushort Zipped);
