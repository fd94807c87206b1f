# What players get. See "To give it to players" in README.md.
include(GNUInstallDirs)
# Neither tests nor measurements are built for it.
set(CMAKE_SKIP_INSTALL_ALL_DEPENDENCY ON)

# The program finds what lies beside it, and the packaged data by way of the folder around both.
set(home ${CMAKE_INSTALL_LIBDIR}/railtots)
install(TARGETS railtots railtots-films DESTINATION ${home})
if(TARGET railtots-helper)
  install(TARGETS railtots-helper DESTINATION ${home})
endif()
install(DIRECTORY resources DESTINATION ${CMAKE_INSTALL_DATADIR}/railtots)
install(FILES resources/Icon.png DESTINATION ${CMAKE_INSTALL_DATADIR}/icons/hicolor/256x256/apps RENAME railtots.png)
install(FILES content/package/railtots.desktop DESTINATION ${CMAKE_INSTALL_DATADIR}/applications)
file(RELATIVE_PATH program /${CMAKE_INSTALL_BINDIR} /${home}/railtots)
file(CREATE_LINK ${program} ${PROJECT_BINARY_DIR}/railtots SYMBOLIC)
install(FILES ${PROJECT_BINARY_DIR}/railtots DESTINATION ${CMAKE_INSTALL_BINDIR})

set(CPACK_GENERATOR DEB)
set(CPACK_PACKAGE_VENDOR "Pembo")
set(CPACK_PACKAGE_CONTACT "Pembo <help@pembo.example>")
set(CPACK_PACKAGING_INSTALL_PREFIX /usr)
set(CPACK_STRIP_FILES ON)
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_SECTION games)
# Libraries are found in the programs; the driver and the letters are looked for while the game runs.
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_PACKAGE_DEPENDS "libgl1-mesa-dri, libegl1, fonts-noto-core, fonts-noto-cjk, fonts-sil-andika")
set(CPACK_DEBIAN_PACKAGE_RECOMMENDS "xdg-utils, xfonts-base")
include(CPack)
