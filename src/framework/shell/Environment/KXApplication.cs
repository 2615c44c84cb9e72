namespace KXFrameWork.Common;

/// <summary><see cref="KXAppEngine"/> by another name.</summary>
public abstract class KXApplication : KXAppEngine;
