using System.Runtime.ExceptionServices;
using System.Threading;

namespace Kelmora.Engine;

/// <summary>
/// An error thrown by a job, kept for the first caller that completes the job. It is thrown again only once.
/// </summary>
internal sealed class JobFailure(Exception exception)
{
    private readonly ExceptionDispatchInfo _exception = ExceptionDispatchInfo.Capture(exception);
    private int _isReported;

    public void Report()
    {
        if (Interlocked.Exchange(ref _isReported, 1) == 0)
            _exception.Throw();
    }
}
