/*
 * Reads, writes and deletes one saved game through callbacks of the games service, and lets
 * callers await each operation. ReadData and WriteData raise a busy flag and start a task that
 * opens the saved game if needed. The service's callback then stores the outcome, lowers the flag
 * and runs the stored continuations. Results count only once the matching flag is down.
 */
using System.Runtime.CompilerServices;
using System.Text;
using System.Threading.Tasks;

namespace Kelmora.Persistence;

public sealed partial class PersistenceAdapterService
{
    /// <summary>A slot at the games service. It opens its saved game once, before the first read or write.</summary>
    public sealed class ServiceInstance(string key) : GameSave
    {
        private SavedGame? _savedGame;

        // The service that opened the saved game. It is kept because the last save can still be under way when the run
        // has ended and <see cref="GamesService"/> no longer has a service.
        private ISavedGames? _service;

        /// <summary>
        /// Until a first operation has ended, both results are failures, although nothing is busy.
        /// </summary>
        private ServiceStatus _readStatus = ServiceStatus.Timeout;
        private ServiceStatus _writeStatus = ServiceStatus.Timeout;
        private bool _isOpening, _isReading, _isWriting;
        private string? _dataStr;
        private Action? _onOpen, _onRead, _onWrite;

        public string Key { get; } = key;

        public override string? GetReadData() => _dataStr;
        public override bool GetReadStatus() => !_isReading;
        public override bool GetReadResult() => _readStatus == ServiceStatus.Success;
        public override void RegisterReadCallback(Action continuation) => _onRead += continuation;
        public override GameMeta ReadMeta() => _savedGame is null ? default : MetaOf(_savedGame);

        public override bool GetWriteStatus() => !_isWriting;
        public override bool GetWriteResult() => _writeStatus == ServiceStatus.Success;
        public override void RegisterWriteCallback(Action continuation) => _onWrite += continuation;

        public override ReadAwaiter ReadData()
        {
            // The flag goes up before the work starts, because the read may end within this call;
            // raised afterwards, it would stay up and the awaiter would wait forever.
            _isReading = true;
            PerformRead().Forget();
            return new(this);
        }

        public override WriteAwaiter WriteData(string? data, GameMeta meta)
        {
            // GetReadData gives the new data from here on, before the commit has ended.
            _dataStr = data;
            _isWriting = true;
            PerformWrite(data, meta).Forget();
            return new(this);
        }

        private async ValueTask PerformRead()
        {
            if (_savedGame is not null || await PerformOpen())
                _service!.Read(_savedGame!, (status, bytes) => EndReading(status, bytes is null ? null : Encoding.UTF8.GetString(bytes)));
            else
                EndReading(ServiceStatus.BadInput, null);
        }

        private void EndReading(ServiceStatus status, string? data)
        {
            // Status and data are set before the continuations run, since these fetch them at once
            // through GetReadResult and GetReadData.
            _readStatus = status;
            _dataStr = data;
            _isReading = false;
            InvokeAndNull(ref _onRead);
        }

        private async ValueTask PerformWrite(string? data, GameMeta meta)
        {
            if (_savedGame is null && !await PerformOpen())
            {
                Log.Warning("[SERVICE] Unable to open game");
                EndWriting(ServiceStatus.BadInput);
            }
            else if (data is null)
            {
                // No callback is passed here, so the write ends as soon as Delete returns.
                _service!.Delete(_savedGame!);
                EndWriting(ServiceStatus.Success);
            }
            else
            {
                // The description holds the bare header without "Meta{" and "}", as MetaOf parses
                // the whole text. One minute played, channel "a" and summary "b" give
                // "23C34600:a:b".
                var description = new StringBuilder();
                PackData(meta, description);
                _service!.Commit(_savedGame!, description.ToString(), meta.PlayTime, Encoding.UTF8.GetBytes(data), status =>
                {
                    Log.Message($"[SERVICE] Save-commit: {status}");
                    EndWriting(status);
                });
            }
        }

        private void EndWriting(ServiceStatus status)
        {
            _writeStatus = status;
            _isWriting = false;
            InvokeAndNull(ref _onWrite);
        }

        private OpenAwaiter PerformOpen()
        {
            // The default awaiter has no instance, so it is complete at once and gives false; the
            // caller then ends with BadInput.
            if (GamesService.SavedGames is not { } client)
            {
                Log.Error("[SERVICE] No SavedGame platform found");
                return default;
            }
            // A read and a write that overlap share one Open call: the second only adds its
            // continuation to _onOpen. After a failed opening _savedGame is still null, so the
            // next operation tries again.
            if (!_isOpening)
            {
                _isOpening = true;
                _service = client;
                client.Open(Key, (_, game) =>
                {
                    _savedGame = game;
                    _isOpening = false;
                    InvokeAndNull(ref _onOpen);
                });
            }
            return new(this);
        }

        /// <summary>Awaits the opening of the slot's saved game, and gives whether it is open.</summary>
        public readonly record struct OpenAwaiter(ServiceInstance? Instance) : INotifyCompletion
        {
            /// <summary>
            /// True also without an instance, so OnCompleted is reached only while an opening is
            /// under way.
            /// </summary>
            public bool IsCompleted => Instance is not { _isOpening: true };
            public OpenAwaiter GetAwaiter() => this;
            public bool GetResult() => Instance?._savedGame is not null;
            public void OnCompleted(Action continuation) => Instance!._onOpen += continuation;
        }
    }
}
