namespace KXFrameWork.Interface.IOC;

/// <summary>Optional: an array pool with settings and a status of its own, for all element types.</summary>
public interface IArrayPoolCustom : ISolo
{
    bool EnableLog { get; set; }

    void ResetSharedDevOnly<T>();
    int MaxSize<T>();
    string? Status<T>();
    string? StatusEx<T>();
}
