namespace Kelmora.Engine;

/// <summary>A piece of work for one worker thread. It may only use what its fields contain.</summary>
public interface IJob
{
    void Execute();
}
