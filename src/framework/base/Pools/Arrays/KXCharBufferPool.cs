namespace MLib;

public abstract class KXCharBufferPool : KXBufferPool<char>;
