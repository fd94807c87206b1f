// What lies on the disk, where anything can happen to it, and what services answer.
#include "core/json/JSONFile.h"
#include "engine/data/Preferences.h"
#include "engine/data/Seal.h"
#include "persistence/cloud/CloudKeys.h"
#include "persistence/cloud/CloudTables.h"
#include "persistence/dataserver/DataServerClient.h"
#include "persistence/saving/SaveManager.h"
#include "persistence/saving/SignedSaveFile.h"
#include "persistence/time/NtpDatagram.h"
#include "tests/fuzz/Fuzz.h"

namespace game
{
// Any standard exception is a refusal here, so what remains to be found are crashes, endless runs
// and hunger for memory.
static const Reader s_Save("Save",
                           [](std::string_view bytes)
                           {
                               try
                               {
                                   SignedSaveFile(FileWith(bytes)).Load();
                               }
                               catch (const std::exception&)
                               {
                               }
                           });

// Nothing is caught here: an exception would end the run, so the store has to put up with any
// bytes, both when it is opened and when a number is asked for.
static const Reader s_Preferences("Preferences",
                                  [](std::string_view bytes)
                                  {
                                      const PreferenceStore store(FileWith(bytes));
                                      store.Get("Gears", 0);
                                  });

static const Reader s_DataServer("DataServer",
                                 [](std::string_view bytes)
                                 {
                                     // Both readers get the same bytes and neither result is
                                     // looked at. Without a try, a refusal has to come as a result
                                     // and not as an exception.
                                     DataServerClient::VerifyData(bytes);
                                     JSONFile document;
                                     document.ParseFromString(std::string(bytes));
                                 });

// Whatever an account answers, the list of the child's layouts is none of its business.
static const Reader s_Account("Account",
                              [](std::string_view bytes)
                              {
                                  // Saved anew for each input, so that a change made by an earlier
                                  // one is not blamed on this one.
                                  SaveManager::Instance()->Save("SavedBuilderModeData", "mine");
                                  CloudTables tables;
                                  tables.Load(*Load<CloudKeys>("CloudSaving/CloudSaveKeys"));
                                  try
                                  {
                                      // Text that is not the expected JSON is refused with a
                                      // JsonError, and the check after the catch still runs then.
                                      // Other exceptions are not caught.
                                      tables.Restore(FromJson<TableKey>(std::string(bytes)), false);
                                  }
                                  catch (const JsonError&)
                                  {
                                  }
                                  if (SaveManager::Instance()->Load("SavedBuilderModeData", "") != "mine")
                                      __builtin_trap();
                              });

static const Reader s_Time("Time",
                           [](std::string_view bytes)
                           {
                               // Only bytes of exactly the datagram's size reach the constructor;
                               // a shorter or longer input is passed over.
                               if (bytes.size() != NtpDatagram::SIZE)
                                   return;
                               const NtpDatagram answer(bytes);
                               // Read, written and read again, the transmit timestamp has to stay
                               // the same. The other fields are not compared.
                               if (NtpDatagram(answer.Bytes()).TransmitTimestamp() != answer.TransmitTimestamp())
                                   __builtin_trap();
                           });
}
