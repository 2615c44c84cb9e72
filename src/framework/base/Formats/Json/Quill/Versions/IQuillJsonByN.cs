namespace KXFrameWork.Interface.IOC;

/// <summary>Serves <see cref="QuillJsonVersion.N"/>.</summary>
public interface IQuillJsonByN : IQuillJson;
