namespace KXFrameWork.Common;

/// <summary>The same facts by another name.</summary>
public abstract class KXApplication : KXAppEngine;
