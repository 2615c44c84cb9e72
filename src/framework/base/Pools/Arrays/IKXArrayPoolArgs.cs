namespace KXFrameWork.Interface.IOC;

public interface IKXArrayPoolArgs
{
    /// <summary>Fills the pools with arrays of the usual sizes.</summary>
    void Warmup();

    int DefaultMaxArrayLength(Type type);
    int DefaultMaxNumberOfArraysPerBucket(Type type);
}
